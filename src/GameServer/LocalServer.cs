using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using GameServer.Wire;
using Microsoft.AspNetCore.WebUtilities;

namespace GameServer;

/// <summary>
/// The game server, the content network and the service status in one: in a process of its own or inside the game's.
/// Who plays is known by a number alone, so it listens to this machine only.
/// </summary>
public sealed class LocalServer : IAsyncDisposable
{
    const string StatusPath = "status/service/status.json";

    readonly ServerOptions _options;
    readonly Storage _storage;
    readonly Desk _desk;
    readonly EventCalendar _calendar;
    readonly List<Request> _waiting = [];
    readonly SemaphoreSlim _turn = new(1);
    readonly CancellationTokenSource _end = new();
    bool _isCopyPlanned;
    WebApplication? _web;

    LocalServer(ServerOptions options, Uri address)
    {
        _options = options;
        BaseAddress = address;
        // A feature that is wrongly declared shows now, not at the first request.
        _ = Features.Declared;
        var tables = new Tables(options.ContentFolder, address, options.ServesEvent)
        {
            Lives = Life.Load(options.PeopleFile, options.Log),
            PeopleLanguage = options.PeopleLanguage,
        };
        _calendar = tables.Calendar;
        _calendar.HoldsAllEvents = options.HoldsAllEvents;
        var keys = ScramblingKeys.Load(options.KeysFile);
        _storage = new Storage(options);
        LastDevice = PlayerStore.FindLastDevice(_storage.Database);
        _desk = new Desk(_storage, tables, keys, options);
    }

    /// <summary>Ends in "/". Requests, content files and the status file lie below it.</summary>
    public Uri BaseAddress { get; }

    public Recovery Recovery => _storage.Recovery;

    /// <summary>The device on which somebody played last before this start, for one that has forgotten its own id. Null without any.</summary>
    public string? LastDevice { get; }

    public static async Task<LocalServer> Start(ServerOptions options)
    {
        if (options.Port is not { } port)
            return new LocalServer(options, new Uri("http://localhost/"));

        // Bound first: the tables name the address, and a free port is known only then.
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        LocalServer? server = null;
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            server = new LocalServer(options, new Uri($"http://{socket.LocalEndPoint}/"));
            await server.Listen(socket);
            return server;
        }
        catch (Exception error)
        {
            socket.Dispose();
            if (server != null)
                await server.DisposeAsync();
            if (error is SocketException)
                throw new IOException($"Port {port} cannot be used: {error.Message}", error);
            throw;
        }
    }

    /// <summary>
    /// Answers a posted form, with or without a network between: takes the path below the base address and the body's bytes,
    /// gives JSON. When nobody else is asking, the answer is there on return.
    /// </summary>
    public async Task<byte[]> Answer(string path, ReadOnlyMemory<byte> form)
    {
        var request = new Request(path, form);
        lock (_waiting)
            _waiting.Add(request);
        await _turn.WaitAsync();
        try
        {
            // Someone whose turn came earlier may have served this one along with their own.
            if (request.Answer == null)
                _desk.Serve(TakeWaiting());
            return request.Answer!;
        }
        finally
        {
            EndTurn();
        }
    }

    void EndTurn()
    {
        if (!_isCopyPlanned && _storage.CopyWait is { } wait)
        {
            _isCopyPlanned = true;
            _ = CopyAfter(wait);
        }
        _turn.Release();
    }

    /// <summary>A copy that was held back is written when its time has come, also if the player rests. The server's end writes one by itself.</summary>
    async Task CopyAfter(TimeSpan wait)
    {
        try
        {
            await Task.Delay(wait, _options.Clock, _end.Token);
            await _turn.WaitAsync(_end.Token);
        }
        catch (OperationCanceledException)
        {
            return;
        }
        _storage.WriteDueCopy();
        _isCopyPlanned = false;
        EndTurn();
    }

    /// <summary>The file that a GET of this path would bring: the status, texts or content. Null when there is none.</summary>
    public byte[]? ReadFile(string path) =>
        path.TrimStart('/') == StatusPath ? Status
        : ContentFiles.Find(_options.ContentFolder, path) is { } file ? File.ReadAllBytes(file)
        : null;

    /// <summary>Answers a web request as it would over the network, for a game in the same process that opens no sockets.</summary>
    public async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
    {
        var path = request.RequestUri!.AbsolutePath;
        if (Features.RouteOf(request.Method.Method, path.TrimStart('/')) is { } route)
        {
            var headers = request.Headers.Select(header =>
                KeyValuePair.Create(header.Key, string.Join(',', header.Value))
            );
            var sent = request.Content == null ? [] : await request.Content.ReadAsByteArrayAsync(cancellation);
            var served = await Serve(route, request.Method.Method, path, request.RequestUri.Query, headers, sent);
            var content = new ByteArrayContent(served.Body) { Headers = { { "Content-Type", served.ContentType } } };
            return new HttpResponseMessage(served.Status) { Content = content };
        }
        var body =
            request.Method == HttpMethod.Post
                ? await Answer(path, await request.Content!.ReadAsByteArrayAsync(cancellation))
                : ReadFile(path);
        if (body == null)
            return new HttpResponseMessage(HttpStatusCode.NotFound);
        var answer = new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(body) };
        answer.Content.Headers.Add(
            "Content-Type",
            request.Method == HttpMethod.Post || path.EndsWith(".json")
                ? "application/json"
                : "application/octet-stream"
        );
        return answer;
    }

    /// <summary>When the next run of an event takes place, by the server's clock. Null when it is off or not served.</summary>
    public EventTimes? NextEvent(EventKind kind) =>
        _calendar.Next(kind, _options.Clock.GetUtcNow().ToUnixTimeMilliseconds()) is { } run
            ? EventTimes.Of(run)
            : null;

    /// <summary>Takes its turn like a request.</summary>
    internal void Visit(long playerId, Action<Player> visit)
    {
        _turn.Wait();
        try
        {
            _desk.Visit(playerId, visit);
        }
        finally
        {
            EndTurn();
        }
    }

    public async ValueTask DisposeAsync()
    {
        if (_web != null)
            await _web.DisposeAsync();
        await _end.CancelAsync();
        await _turn.WaitAsync();
        _storage.Dispose();
        _turn.Dispose();
        _end.Dispose();
    }

    static byte[] Status => """{"status":"yes","msg":"","store_url":"","customer_center_url":""}"""u8.ToArray();

    async Task<WebAnswer> Serve(
        Func<WebCall, WebAnswer> route,
        string method,
        string path,
        string? query,
        IEnumerable<KeyValuePair<string, string>> headers,
        byte[] body
    )
    {
        var request = new WebRequest(
            method,
            path.TrimStart('/'),
            QueryHelpers.ParseQuery(query).ToDictionary(field => field.Key, field => field.Value.ToString()),
            new Dictionary<string, string>(headers, StringComparer.OrdinalIgnoreCase),
            body
        );
        await _turn.WaitAsync();
        try
        {
            return _desk.Serve(route, request);
        }
        finally
        {
            EndTurn();
        }
    }

    /// <summary>A web page in the player's browser can reach this machine too; it gives itself away by its origin or host.</summary>
    Task RefuseStrangers(HttpContext context, RequestDelegate next)
    {
        string? origin = context.Request.Headers.Origin;
        if (IsOwnAddress($"http://{context.Request.Host}") && (origin == null || IsOwnAddress(origin)))
            return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    bool IsOwnAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsLoopback && uri.Port == BaseAddress.Port;

    async Task ServeRoutes(HttpContext context, RequestDelegate next)
    {
        var request = context.Request;
        if (Features.RouteOf(request.Method, request.Path.ToString().TrimStart('/')) is not { } route)
        {
            await next(context);
            return;
        }
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        var headers = request.Headers.Select(header => KeyValuePair.Create(header.Key, header.Value.ToString()));
        var answer = await Serve(
            route,
            request.Method,
            request.Path,
            request.QueryString.Value,
            headers,
            body.ToArray()
        );
        context.Response.StatusCode = (int)answer.Status;
        context.Response.ContentType = answer.ContentType;
        await context.Response.Body.WriteAsync(answer.Body);
    }

    Request[] TakeWaiting()
    {
        lock (_waiting)
        {
            Request[] waiting = [.. _waiting];
            _waiting.Clear();
            return waiting;
        }
    }

    async Task Listen(Socket socket)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRouting();
        // The process belongs to the game: the web host must not answer the signals that end it.
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        builder.WebHost.UseKestrelCore().UseSockets(sockets => sockets.CreateBoundListenSocket = _ => socket);
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = Limits.FormBytes;
            kestrel.Listen((IPEndPoint)socket.LocalEndPoint!);
        });
        _web = builder.Build();
        _web.Use(RefuseStrangers);
        _web.Use(ServeRoutes);
        _web.MapPost("/{**path}", Post);
        _web.MapGet(StatusPath, () => Results.Bytes(Status, "application/json"));
        _web.MapGet(
            "/{**path}",
            (string path) =>
                ContentFiles.Find(_options.ContentFolder, path) is { } file
                    ? Results.File(
                        file,
                        Path.GetExtension(file) == ".json" ? "application/json" : "application/octet-stream",
                        enableRangeProcessing: true
                    )
                    : Results.NotFound()
        );
        await _web.StartAsync();
    }

    async Task Post(HttpContext context)
    {
        using var form = new MemoryStream();
        await context.Request.Body.CopyToAsync(form);
        var answer = await Answer(context.Request.Path, form.GetBuffer().AsMemory(0, (int)form.Length));
        if (context.Request.Headers["X-Custom-Compress"] != "gzip")
        {
            context.Response.ContentType = "application/json";
            await context.Response.Body.WriteAsync(answer);
            return;
        }
        context.Response.ContentType = "custom/gzip";
        await using var packed = new GZipStream(context.Response.Body, CompressionLevel.Fastest);
        await packed.WriteAsync(answer);
    }

    sealed class GuestLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellation) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellation) => Task.CompletedTask;
    }
}
