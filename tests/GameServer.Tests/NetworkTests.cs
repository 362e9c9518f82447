/*
 * Sends requests to a test server through a real HTTP connection, to cover what depends on bytes
 * and headers: packing, damaged forms, encoding, byte ranges, broken connections and many players
 * at once. Setup starts the server and points one shared HttpClient at its address. Client builds
 * a TestClient whose calls go through Post, so game calls take the same way as the raw requests.
 * Post insists on status 200, because a refused game call carries its error code in the body;
 * files are fetched directly, as their status matters.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace GameServer.Tests;

/// <summary>Over a real connection, on a free port.</summary>
public class NetworkTests : IAsyncLifetime
{
    readonly TestServer _test = new();
    HttpClient _http = null!;

    /// <summary>
    /// Port 0 lets the system choose a free port, so the address is known just after the start has
    /// been awaited.
    /// </summary>
    public async ValueTask InitializeAsync() =>
        _http = new HttpClient { BaseAddress = (await _test.Start(port: 0)).BaseAddress };

    public async ValueTask DisposeAsync()
    {
        // The client's connections are closed before the server goes down.
        _http.Dispose();
        await _test.DisposeAsync();
    }

    [Fact]
    public async Task An_answer_is_packed_when_asked_for()
    {
        Assert.Equal("application/json", (await Post("/stageext/info/v1", [])).Content.Headers.ContentType!.MediaType);
        // A default header stays on the client, so requests sent from here on ask for packing,
        // while the one above did not.
        _http.DefaultRequestHeaders.Add("X-Custom-Compress", "gzip");
        var packed = await Post("/stageext/info/v1", []);
        Assert.Equal("custom/gzip", packed.Content.Headers.ContentType!.MediaType);
        var answer = await JsonSerializer.DeserializeAsync<JsonElement>(
            new GZipStream(await packed.Content.ReadAsStreamAsync(), CompressionMode.Decompress)
        );
        // Reading a field proves that the body really unpacks to JSON and is not just labelled as
        // packed.
        Assert.NotEqual(0, answer.At("_stm").GetInt64());
    }

    [Fact]
    public async Task A_damaged_form_is_refused()
    {
        var client = Client();
        await client.LogIn();
        // This form is well made except for its check value, so it is the check alone that must
        // refuse it.
        var wrongCheck = client.Form([("user_id", client.UserId), ("key", "A"), ("value", "1")], check: "00000000");
        // Besides the wrong check there are a form cut off after 50 bytes, an empty one, bytes
        // that are no valid UTF-8, and a percent sign without its two digits.
        foreach (var form in new[] { wrongCheck, wrongCheck[..50], [], [0xff, 0, 7], "_data=%&_t=v1_400"u8.ToArray() })
            Assert.Equal("1001", (await client.Send("/userflag/update/v1", form)).At("error", "code").GetString());
        // The refused forms would have set flag A, so an empty set shows that none of them got
        // through.
        Assert.Empty((await client.Call("userflag")).At("user_flag_set").EnumerateObject());
    }

    [Fact]
    public async Task An_unknown_call_is_refused_and_logged_as_an_error()
    {
        Assert.Equal("1005", (await Client().Call("no/such/call")).At("error", "code").GetString());
        Assert.Empty((await Client().Call("logs/action")).EnumerateObject());
        // Single also fails on a second logged error, so the unlogged logs/action call is checked
        // here as well.
        Assert.Contains("no/such/call", Assert.Single(_test.Errors));
    }

    [Fact]
    public async Task Values_arrive_as_they_were_sent()
    {
        var client = Client();
        await client.LogIn();
        var flag = (
            await client.Call("userflag/update", ("key", " STAGE_FAIL_COUNT_ISLAND"), ("value", "a b&c=é+%"))
        ).At("user_flag_set", " STAGE_FAIL_COUNT_ISLAND");
        Assert.Equal("a b&c=é+%", flag.At("value").GetString());
    }

    /// <summary>
    /// The file is ten bytes long. From byte 4 on there are six left, sent with 206, while byte 10
    /// lies just past the end and gives 416. An encoded path that leads out of cdn to a table is
    /// answered as not found.
    /// </summary>
    [Theory]
    [InlineData("cdn/popup_3", null, 200, "0123456789")]
    [InlineData("cdn/popup_3", 4, 206, "456789")]
    [InlineData("cdn/popup_3", 10, 416, "")]
    [InlineData("cdn/popup_4", null, 404, "")]
    [InlineData("cdn/..%2ftables%2fsystems.json", null, 404, "")]
    [InlineData(
        "status/service/status.json",
        null,
        200,
        """{"status":"yes","msg":"","store_url":"","customer_center_url":""}"""
    )]
    public async Task Files_come_whole_or_from_a_byte_on(string path, int? from, int status, string content)
    {
        var request = new HttpRequestMessage(HttpMethod.Get, path);
        if (from != null)
            request.Headers.Range = new RangeHeaderValue(from, null);
        var answer = await _http.SendAsync(request);
        Assert.Equal((status, content), ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync()));
    }

    [Fact]
    public async Task The_tables_name_the_addresses_of_content_and_texts()
    {
        var tables = (await Client().LogIn()).At("statics");
        // GetStringAsync throws on a failure status, so this checks that the address can be
        // reached as well as what it holds.
        Assert.Equal("0123456789", await _http.GetStringAsync(tables.At("cdn_url", "data")[0].At("url").GetString()));
        Assert.Equal("""{"A":"가"}""", await _http.GetStringAsync(tables.At("locale", "data", "ko").GetString()));
    }

    [Fact]
    public async Task A_request_that_breaks_off_changes_nothing_and_disturbs_nobody()
    {
        var client = Client();
        await client.LogIn();
        var form = client.Form([("user_id", client.UserId), ("count", 1)]);
        // The header promises the whole form, but half of it is sent before the block's end closes
        // the connection.
        using (var broken = new TcpClient())
        {
            await broken.ConnectAsync(IPAddress.Loopback, _http.BaseAddress!.Port);
            await broken
                .GetStream()
                .WriteAsync(
                    Encoding.ASCII.GetBytes(
                        $"POST /userattr/heart/decr/v1 HTTP/1.1\r\nHost: localhost\r\nContent-Length: {form.Length}\r\n\r\n"
                    )
                );
            await broken.GetStream().WriteAsync(form.AsMemory(0, form.Length / 2));
        }
        Assert.Equal(5, (await client.Call("userattr/heart/sync")).At("user_attr", "heart").GetInt32());
        // The form that broke off is now sent whole and must count: 5 hearts become 4. It would
        // fail if the half request had already marked it as seen.
        Assert.Equal(4, (await client.Send("/userattr/heart/decr/v1", form)).At("user_attr", "heart").GetInt32());
    }

    [Fact]
    public async Task Fifty_players_at_once_lose_nothing()
    {
        const int Players = 50,
            Purchases = 4;
        // ToList keeps one client for each device. Without it, every later pass over the sequence
        // would build new clients that had not logged in.
        var clients = Enumerable.Range(0, Players).Select(i => Client($"device{i}")).ToList();
        await Task.WhenAll(
            clients.Select(async client =>
            {
                await client.LogIn();
                // Each asks several things at once, too.
                await Task.WhenAll(
                    Enumerable
                        .Range(0, Purchases)
                        .Select(_ => client.Call("payment/package", ("package_id", 3), ("count", 1)))
                );
            })
        );
        Assert.Equal(Players, clients.Select(client => client.UserId).Distinct().Count());
        // Four purchases at 10 coins leave 4960 of 5000. A higher balance would mean that two
        // purchases at once had overwritten each other.
        foreach (var client in clients)
            Assert.Equal(5000 - Purchases * 10, (await client.LogIn()).At("user_attr", "coin").GetInt32());
    }

    TestClient Client(string device = "ab12") =>
        new(async (path, body) => await (await Post(path, body)).Content.ReadAsByteArrayAsync(), device);

    async Task<HttpResponseMessage> Post(string path, byte[] body)
    {
        var answer = await _http.PostAsync(path, new ByteArrayContent(body));
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        return answer;
    }
}
