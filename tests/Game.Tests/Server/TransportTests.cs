/*
 * Makes real Server calls against answers that are scripted here and checks callbacks, alerts and
 * the model afterwards. Answer puts a handler into Web.InMemory that hands out responses in turn
 * and notes each path in _asked; other tests use a socket that breaks off or wrap a running
 * server. The game goes on in steps, so a test lets frames pass with Online.Until or App.Step
 * before it looks at the result. Where a failure opens an alert, the call rests until PressAlert
 * has answered it.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Zemvora2.Tests;

/// <summary>What the game's side does when answers are late, lost or nonsense. Nothing may be left waiting.</summary>
public sealed class TransportTests : IDisposable
{
    const string Good = """{"_stm":1767225600000,"data":{"user_info":{"id":"7"}}}""";

    readonly Online _online = new();
    readonly List<string> _asked = [];

    public void Dispose() => _online.Dispose();

    /// <summary>Answers each request in turn; the last answer serves all that follow.</summary>
    void Answer(params Func<HttpResponseMessage>[] answers) =>
        Web.InMemory = (request, _) =>
        {
            // Noted before the choice, so the first request finds a count of 1 and takes
            // answers[0]. Min holds the index at the last answer once they run out.
            _asked.Add(request.RequestUri!.AbsolutePath);
            return Task.FromResult(answers[Math.Min(_asked.Count, answers.Length) - 1]());
        };

    static Func<HttpResponseMessage> Json(string text, string type = "application/json") =>
        Body(Encoding.UTF8.GetBytes(text), type);

    /// <summary>
    /// Gives back a function, so an answer that serves several requests is a new response with
    /// unread content each time. An empty type leaves the header out.
    /// </summary>
    static Func<HttpResponseMessage> Body(byte[] body, string type, HttpStatusCode status = HttpStatusCode.OK) =>
        () =>
        {
            var answer = new HttpResponseMessage(status) { Content = new ByteArrayContent(body) };
            if (type.Length > 0)
                answer.Content.Headers.Add("Content-Type", type);
            return answer;
        };

    static byte[] Pack(byte[] bytes)
    {
        using var packed = new MemoryStream();
        // The inner block closes the gzip stream before ToArray, because its last bytes are
        // written only on closing.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    [Fact]
    public void Unusable_answers_are_failed_calls_and_nothing_else()
    {
        var packed = Pack(Encoding.UTF8.GetBytes(Good));
        // Covers text that is no JSON, JSON of the wrong shape, a good body without a content
        // type, packed data that is cut, false or empty, 70 MiB of zeros behind a small body, and
        // brackets nested 100,000 deep.
        Func<HttpResponseMessage>[] unusable =
        [
            Json(""),
            Json("<html>"),
            Json("[1,2]"),
            Json(Good[..^9]),
            Json("""{"_stm":5}"""),
            Json("""{"data":[]}"""),
            Json(Good, type: ""),
            Body(packed[..^12], "custom/gzip"),
            Body([1, 2, 3], "custom/gzip"),
            Body([], "custom/gzip"),
            Body(Pack(new byte[70 << 20]), "custom/gzip"),
            Json(new string('[', 100_000)),
        ];
        foreach (var answer in unusable)
        {
            Answer(answer);
            Assert.False(Online.Ask(done => Server.Instance.userflag(done)));
            // -8888 is the code Online's table of errors lists for a damaged answer. user_id must
            // stay null, so nothing of a half-read answer may get into the model.
            Assert.Equal("-8888", ServerModel.Instance.error?.code);
            Assert.Null(ServerModel.Instance.user_id);
        }
        // The same queue must work again after all these failures.
        Answer(Json(Good));
        Assert.True(Online.Ask(done => Server.Instance.userflag(done)));
        Assert.Equal("7", ServerModel.Instance.user_id);
    }

    [Fact]
    public void A_request_whose_connection_breaks_is_sent_again_as_it_was()
    {
        // Port 0 lets the system pick a free port. It is read back so that the real server can
        // later listen at the same address.
        using var breaking = new TcpListener(IPAddress.Loopback, 0);
        breaking.Start();
        var port = ((IPEndPoint)breaking.LocalEndpoint).Port;
        StartOptions.Current = new() { Server = $"http://127.0.0.1:{port}" };
        var results = new List<bool>();

        Server.Instance.init(results.Add, null);
        Online.Until(breaking.Pending);
        // Promises 500 bytes, sends 7 and closes, so the connection breaks in the middle of the
        // body.
        using (var connection = breaking.AcceptTcpClient())
            connection
                .GetStream()
                .Write("HTTP/1.1 200 OK\r\nContent-Type: application/json\r\nContent-Length: 500\r\n\r\n{\"_stm\""u8);
        // Frees the port, which StartServer needs below. Until the alert is answered, the callback
        // must not have run.
        breaking.Stop();
        Online.Until(HasAlert);
        Assert.Empty(results);

        _online.StartServer(port);
        PressAlert();
        Online.Until(() => results.Count > 0);
        Assert.Equal([true], results);
    }

    [Fact]
    public void A_call_whose_answer_got_lost_takes_effect_once()
    {
        var server = _online.Serve();
        Online.LogIn();
        var isLost = true;
        Web.InMemory = async (request, cancel) =>
        {
            // The server has done its work before the answer is thrown away, so the press repeats
            // a call that already took effect.
            var answer = await server.Send(request, cancel);
            return isLost ? throw new HttpRequestException("The connection is gone") : answer;
        };
        var results = new List<bool>();

        Server.Instance.userAttr_heart_decr(results.Add, 1, true);
        Online.Until(HasAlert);
        isLost = false;
        PressAlert();
        Online.Until(() => results.Count > 0);

        Assert.Equal([true], results);
        // The player starts with 5 hearts; 3 here would mean that the repeated request took a
        // second one.
        Assert.Equal(4, ServerModel.Instance.user_attr.heart);
    }

    [Fact]
    public void Requests_go_one_after_the_other_and_a_failing_callback_stops_none()
    {
        LoggedErrors.Expect("What follows the answer fails");
        Answer(Json(Good));
        var order = new List<string>();
        Server.Instance.item(_ =>
        {
            order.Add("item");
            Server.Instance.todo(_ => order.Add("todo"));
            Assert.True(ServerRequestManager.Instance.IsWaitingForServerResponse);
            throw new InvalidOperationException("What follows the answer fails");
        });
        Server.Instance.attend(_ => order.Add($"attend {ServerRequestManager.Instance.IsWaitingForServerResponse}"));
        // Allows no request or one, but not a second, before the first is answered.
        Assert.Empty(_asked.Skip(1));

        Online.Until(() => order.Count == 3);
        Assert.Equal(["item", "attend True", "todo"], order);
        Assert.Equal(["/item/v1", "/attend/v1", "/todo/v1"], _asked);
        Assert.False(ServerRequestManager.Instance.IsWaitingForServerResponse);
    }

    [Fact]
    public void A_retry_loses_nobody()
    {
        // The first request gets a 502 and opens the alert; the good answer serves whatever
        // follows.
        Answer(Body([], "text/plain", HttpStatusCode.BadGateway), Json(Good));
        var order = new List<string>();
        Server.Instance.item(isSuccess => order.Add($"item {isSuccess}"));
        Server.Instance.attend(isSuccess => order.Add($"attend {isSuccess}"));
        Online.Until(HasAlert);
        Server.Instance.todo(isSuccess => order.Add($"todo {isSuccess}")); // sets the queue going while the alert is open
        PressAlert();

        Online.Until(() => order.Count == 3);
        // Order sorts the texts, so this checks that each callback ran once with True, not in
        // which turn.
        Assert.Equal(["attend True", "item True", "todo True"], order.Order());
    }

    [Fact]
    public void Nothing_of_the_last_player_reaches_the_next()
    {
        // Holds the answer back, so the player is forgotten while item is under way and attend
        // still waits.
        var late = new TaskCompletionSource<HttpResponseMessage>();
        Web.InMemory = (_, _) => late.Task;
        var results = new List<bool>();
        Server.Instance.item(results.Add);
        Server.Instance.attend(results.Add);
        App.Step();

        Online.ForgetPlayer();
        late.SetResult(Json(Good)());
        // Gives the late answer 30 frames to arrive. Neither callback may run, and the 7 in it
        // must not reach the model.
        for (var frame = 0; frame < 30; frame++)
            App.Step();
        Assert.Empty(results);
        Assert.Null(ServerModel.Instance.user_id);

        Answer(Json("""{"data":{"user_info":{"id":"8"}}}"""));
        Assert.True(Online.Ask(done => Server.Instance.userflag(done)));
        Assert.Equal("8", ServerModel.Instance.user_id);
    }

    /// <summary>
    /// When the callback runs, it gets false. Types 4 and 11 show something and hold the callback
    /// back; 3 and 10 show something and go on. 99 stands for a type the game does not know and
    /// passes quietly, like 0.
    /// </summary>
    [Theory] // type of the error → whether the callback runs at once, and whether something shows
    [InlineData(0, true, false)]
    [InlineData(1, true, false)]
    [InlineData(3, true, true)]
    [InlineData(4, false, true)]
    [InlineData(10, true, true)]
    [InlineData(11, false, true)]
    [InlineData(99, true, false)]
    public void The_table_of_errors_says_what_the_player_sees(int type, bool goesOn, bool shows)
    {
        // Three dollar signs make {{{type}}} the hole, so the double braces that end the JSON stay
        // plain text.
        Statics.Instance.Parse(
            JsonNode.Parse(
                $$$"""{"error_msgs":{"version":1,"data":[{"code":1,"msg":"E_BAD_REQUEST","type":{{{type}}}}]}}"""
            )
        );
        Answer(Json("""{"data":{"error":{"code":"1","msg":"x"}}}"""));
        var results = new List<bool>();
        Server.Instance.item(results.Add);
        for (var frame = 0; frame < 60; frame++)
            App.Step();

        Assert.Equal(goesOn ? [false] : [], results);
        // A message may come up in either of two popup managers, so both are asked.
        Assert.Equal(shows, HasAlert() || PopupManager.Instance.IsShowing());
        Assert.Equal("1", ServerModel.Instance.error?.code);
    }

    [Fact]
    public void Three_retries_get_more_time_each_and_then_the_way_leads_to_the_title()
    {
        Answer(Body([], "text/plain", HttpStatusCode.BadGateway));
        Server.Instance.item(null);
        // Every request gets the same 502. Each press sends again with five seconds more than
        // before, and after the third the alert speaks of the title.
        foreach (var seconds in (int[])[35, 40, 45])
        {
            Assert.Contains("E_LOCAL_TIMEOUT".Locale(), GameTest.AnswerAlert());
            Assert.Equal(seconds, ServerRequestManager.Instance.CurrentTimeOutSec);
        }
        Online.Until(HasAlert);
        Assert.Contains("ALERT_GO_TO_TITLE".Locale(), GameTest.TextOf(GameTest.TopPopup!));
    }

    [Fact]
    public void Offline_logs_are_dropped_and_hold_nothing_up()
    {
        Answer(Json(Good));
        // The callback would fail the test if it ran. The item call after it must still finish,
        // and _asked shows that the log was never sent.
        Server.Instance.offline_validate_log(static _ => Assert.Fail("It has no callback"), "", "");
        Assert.True(Online.Ask(done => Server.Instance.item(done)));
        Assert.Equal(["/item/v1"], _asked);
    }

    /// <summary>
    /// The pattern is false both without a popup and with one that has not opened yet.
    /// </summary>
    static bool HasAlert() => SystemPopupManager.Instance.topPopup is { isOpend: true };

    /// <summary>An alert takes no press before it has opened.</summary>
    static void PressAlert() =>
        Online.Until(() =>
        {
            (SystemPopupManager.Instance.topPopup as SimplePopup)?.BTN_center.Click();
            // Until asks again and again, so the click is repeated until no popup is left.
            return SystemPopupManager.Instance.HasNoPopup;
        });
}
