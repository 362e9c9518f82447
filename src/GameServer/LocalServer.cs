using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using GameServer.Content;
using GameServer.Players;
using GameServer.Wire;

namespace GameServer;

/// <summary>
/// The game server, the content network and the service status in one: in a process of its own or inside the game's.
/// Who plays is known by a number alone, so it listens to this machine only.
/// </summary>
public sealed class LocalServer : IAsyncDisposable
{
    const string StatusPath = "/status.json";
    const int LargestForm = 4 << 20;

    readonly ServerOptions _options;
    readonly Database _database;
    readonly Desk _desk;
    readonly SemaphoreSlim _turn = new(1);
    WebApplication? _web;

    LocalServer(ServerOptions options, Uri address)
    {
        _options = options;
        BaseAddress = address;
        var tables = new Tables(options.ContentFolder, address);
        string[] keys = ScramblingKeys.Load(options.KeysFile);
        _database = new Database(options.DataFolder);
        _desk = new Desk(_database, tables, keys, options.Clock, options.Log);
    }

    /// <summary>Ends in "/". Requests, content files and the status file lie below it.</summary>
    public Uri BaseAddress { get; }

    public Uri StatusAddress => new(BaseAddress, StatusPath);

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
        catch
        {
            socket.Dispose();
            if (server != null)
                await server.DisposeAsync();
            throw;
        }
    }

    /// <summary>Answers a posted form, with or without a network between: the path below the base address, and the body's bytes.</summary>
    public async Task<byte[]> Answer(string path, ReadOnlyMemory<byte> form)
    {
        await _turn.WaitAsync();
        try
        {
            return _desk.Answer(path, form.Span);
        }
        finally
        {
            _turn.Release();
        }
    }

    /// <summary>The file that a GET of this path would bring: the status, texts or content. Null when there is none.</summary>
    public byte[]? ReadFile(string path) =>
        path == StatusPath ? Status : ContentFiles.Find(_options.ContentFolder, path) is { } file ? File.ReadAllBytes(file) : null;

    /// <summary>Waits until the process is told to end.</summary>
    public Task WaitForShutdown() => _web?.WaitForShutdownAsync() ?? Task.CompletedTask;

    public async ValueTask DisposeAsync()
    {
        if (_web != null)
            await _web.DisposeAsync();
        await _turn.WaitAsync();
        _database.Dispose();
    }

    static byte[] Status => """{"status":"yes","msg":"","store_url":"","customer_center_url":""}"""u8.ToArray();

    async Task Listen(Socket socket)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseSockets(sockets => sockets.CreateBoundListenSocket = _ => socket);
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = LargestForm;
            kestrel.Listen((IPEndPoint)socket.LocalEndPoint!);
        });
        _web = builder.Build();
        _web.MapPost("/{**path}", Post);
        _web.MapGet(StatusPath, () => Results.Bytes(Status, "application/json"));
        _web.MapGet("/{**path}", (string path) => ContentFiles.Find(_options.ContentFolder, path) is { } file
            ? Results.File(file, Path.GetExtension(file) == ".json" ? "application/json" : "application/octet-stream", enableRangeProcessing: true)
            : Results.NotFound());
        await _web.StartAsync();
    }

    async Task Post(HttpContext context)
    {
        using var form = new MemoryStream();
        await context.Request.Body.CopyToAsync(form);
        byte[] answer = await Answer(context.Request.Path, form.GetBuffer().AsMemory(0, (int)form.Length));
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
}
