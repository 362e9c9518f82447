/*
 * Compresses and expands part of a byte array in memory. Both directions run through Convert,
 * which supplies the streams and turns a damaged input into a log line and null.
 */
using ICSharpCode.SharpZipLib;
using ICSharpCode.SharpZipLib.BZip2;

namespace KZMFramework;

/// <summary>BZip2 over byte ranges.</summary>
public static class KZMZip
{
    /// <summary>
    /// The level is the byte count held within BZip2's range: 0 bytes give 1, 5 give 5, and 9 or
    /// more give 9.
    /// </summary>
    public static byte[]? Compress(byte[] bytes, int offset, int size) =>
        Convert(
            () => new MemoryStream(bytes, offset, size),
            (from, to) => BZip2.Compress(from, to, false, Math.Clamp(size, 1, 9))
        );

    public static byte[]? Decompress(byte[] bytes, int offset, int size) =>
        Convert(() => new MemoryStream(bytes, offset, size), (from, to) => BZip2.Decompress(from, to, false));

    static byte[]? Convert(Func<Stream> open, Action<Stream, Stream> convert)
    {
        try
        {
            // The conversions pass false so that closing both streams is left to these
            // declarations.
            using var from = open();
            using var to = new MemoryStream();
            convert(from, to);
            return to.ToArray();
        }
        catch (Exception error) when (error is IOException or SharpZipBaseException or IndexOutOfRangeException) // a damaged stream shows in each of these ways
        {
            Log.Info(error.ToString());
            return null;
        }
    }
}
