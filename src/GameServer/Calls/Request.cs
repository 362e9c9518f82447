namespace GameServer;

/// <summary>A posted form on its way to its answer.</summary>
sealed class Request(string path, ReadOnlyMemory<byte> form)
{
    public string Path => path;
    public ReadOnlySpan<byte> Form => form.Span;

    /// <summary>Null until the answer is safe to send.</summary>
    public byte[]? Answer { get; set; }
}
