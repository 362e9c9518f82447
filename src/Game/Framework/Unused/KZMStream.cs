/*
 * Wraps one stream in a BinaryReader and a BinaryWriter that share its position, so a write
 * carries on where the last read stopped. Peeks and copies of byte ranges go through ReadAt, which
 * jumps to an offset and then returns. That, like position and length, needs a stream that can
 * seek. Texts stand behind a length header, whose size must be the same in ReadUTF and WriteUTF.
 */
using System.Buffers.Binary;
using System.Text;

namespace KZMFramework;

/// <summary>Reads and writes numbers and texts at one position of a stream, little-endian unless a method says otherwise.</summary>
public sealed class KZMStream(Stream? stream = null)
{
    /// <summary>
    /// In bytes. As the header size of a text, a value other than 1 or 2 means four bytes.
    /// </summary>
    public const int SIZE_BYTE = 1,
        SIZE_SHORT = 2,
        SIZE_INT32 = 4,
        SIZE_INT64 = 8,
        SIZE_FLOAT = 4,
        SIZE_DOUBLE = 8;

    readonly Stream _stream = stream ?? new MemoryStream();

    /// <summary>Over these bytes; it doesn't grow.</summary>
    public KZMStream(byte[] bytes)
        : this(new MemoryStream(bytes)) { }

    public long position
    {
        get => _stream.Position;
        set => _stream.Position = value;
    }
    public long length => _stream.Length;
    public long bytesAvailable => length - position;

    /// <summary>All of it; the position stays.</summary>
    public byte[] bytes => BytesAt(0, (int)length);
    public bool CanRead => _stream.CanRead;
    public bool CanWrite => _stream.CanWrite;
    public BinaryReader reader => field ??= new(_stream);

    /// <summary>None when the stream can't be written.</summary>
    public BinaryWriter? writer => CanWrite ? field ??= new(_stream) : null;
    BinaryWriter Writer => writer ?? throw new NotSupportedException("The stream can't be written");

    /// <summary>
    /// Disposes the stream even when the caller passed it in, so the caller can't go on using it
    /// either.
    /// </summary>
    public void Close() => _stream.Dispose();

    public override string ToString() => $"KZMStream(position: {position}, length: {length})";

    // --- reading -----------------------------------------------------------

    public byte ReadByte() => reader.ReadByte();

    public sbyte ReadSByte() => reader.ReadSByte();

    /// <summary>
    /// The reads of numbers throw EndOfStreamException when too few bytes are left, where ReadBytes
    /// returns what there is.
    /// </summary>
    public short ReadInt16() => reader.ReadInt16();

    public ushort ReadUInt16() => reader.ReadUInt16();

    public int ReadInt32() => reader.ReadInt32();

    public uint ReadUInt32() => reader.ReadUInt32();

    public long ReadInt64() => reader.ReadInt64();

    public ulong ReadUInt64() => reader.ReadUInt64();

    public float ReadFloat() => reader.ReadSingle();

    public double ReadDouble() => reader.ReadDouble();

    /// <summary>Fewer at the end of the stream.</summary>
    public byte[] ReadBytes(int count) => reader.ReadBytes(count);

    /// <summary>Big-endian and without a sign.</summary>
    public void ReadInt16(out int value) => value = BinaryPrimitives.ReverseEndianness(ReadUInt16());

    /// <summary>Big-endian.</summary>
    public void ReadInt32(out int value) => value = BinaryPrimitives.ReverseEndianness(ReadInt32());

    /// <summary>Big-endian.</summary>
    public void ReadInt64(out long value) => value = BinaryPrimitives.ReverseEndianness(ReadInt64());

    /// <summary>A text behind its length in bytes, which takes one, two or else four bytes.</summary>
    public string ReadUTF(int headerSize = SIZE_SHORT)
    {
        var count = headerSize switch
        {
            SIZE_BYTE => ReadByte(),
            SIZE_SHORT => ReadInt16(),
            _ => ReadInt32(),
        };
        // A text cut off by the end of the stream comes back shortened, without an exception.
        return Encoding.UTF8.GetString(ReadBytes(count));
    }

    public byte PeekByte() => ReadAt(position, ReadByte);

    public sbyte PeekSByte() => ReadAt(position, ReadSByte);

    /// <summary>
    /// Binds to the overload without parameters, so the peek is little-endian.
    /// </summary>
    public short PeekInt16() => ReadAt(position, ReadInt16);

    public ushort PeekUInt16() => ReadAt(position, ReadUInt16);

    public int PeekInt32() => ReadAt(position, ReadInt32);

    public uint PeekUInt32() => ReadAt(position, ReadUInt32);

    public long PeekInt64() => ReadAt(position, ReadInt64);

    public ulong PeekUInt64() => ReadAt(position, ReadUInt64);

    byte[] BytesAt(long offset, int count) => ReadAt(offset, () => ReadBytes(count));

    /// <summary>
    /// With position 10, offset 0 and a read of four bytes, the stream goes to 0, reaches 4 and is
    /// put back to 10. The finally does so even when the read throws, so a failed peek moves
    /// nothing.
    /// </summary>
    T ReadAt<T>(long offset, Func<T> read)
    {
        var before = position;
        position = offset;
        try
        {
            return read();
        }
        finally
        {
            position = before;
        }
    }

    // --- writing -----------------------------------------------------------

    public void WriteByte(byte value) => Writer.Write(value);

    public void WriteInt16(short value) => Writer.Write(value);

    public void WriteInt32(int value) => Writer.Write(value);

    public void WriteInt64(long value) => Writer.Write(value);

    public void WriteFloat(float value) => Writer.Write(value);

    public void WriteDouble(double value) => Writer.Write(value);

    public void WriteBytes(byte[] source) => Writer.Write(source);

    public void WriteBytes(byte[] source, int offset, int count) => Writer.Write(source, offset, count);

    /// <summary>
    /// Copies the source from its start, whatever its position, and leaves that position alone.
    /// </summary>
    public void WriteBytes(KZMStream source) => WriteBytes(source.bytes);

    /// <summary>
    /// The offset counts from the source's start; if the range runs past its end, fewer bytes are
    /// written.
    /// </summary>
    public void WriteBytes(KZMStream source, int offset, int count) => WriteBytes(source.BytesAt(offset, count));

    public void WriteUTF(string text, int headerSize = SIZE_SHORT)
    {
        // Encoded first, since the header counts bytes and not letters: "é!" has two letters but
        // three bytes, and with the default header it takes five: 03 00 C3 A9 21.
        var letters = Encoding.UTF8.GetBytes(text);
        if (headerSize == SIZE_BYTE)
            WriteByte((byte)letters.Length);
        else if (headerSize == SIZE_SHORT)
            WriteInt16((short)letters.Length);
        else
            WriteInt32(letters.Length);
        // Not Writer.Write(text), which would put a length prefix of its own before the letters.
        WriteBytes(letters);
    }
}
