using System;
using System.IO;
using System.Linq;
using System.Net;
using System.Security;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>
/// Lists the files of a Mac's program folder, and enters the list into the signature that .NET has given the program.
/// A Mac calls a signed program without that list damaged, and offers no way to open it.
/// </summary>
public class Seal : Task
{
    [Required]
    public string Folder { get; set; }

    [Required]
    public string Program { get; set; }

    public override bool Execute()
    {
        var program = Path.Combine(Folder, Program);
        var info = File.ReadAllBytes(Path.Combine(Folder, "Info.plist"));
        var list = Encoding.UTF8.GetBytes(ListFiles());
        try
        {
            File.WriteAllBytes(program, MacProgram.Seal(File.ReadAllBytes(program), info, list));
        }
        catch (InvalidDataException error)
        {
            Log.LogError($"{program} can't be sealed: {error.Message}");
            return false;
        }

        Directory.CreateDirectory(Path.Combine(Folder, "_CodeSignature"));
        File.WriteAllBytes(Path.Combine(Folder, "_CodeSignature", "CodeResources"), list);
        return true;
    }

    /// <summary>The program and Info.plist aren't in the list: the signature has hashes of their own for them.</summary>
    string ListFiles()
    {
        var entries =
            from path in Directory.GetFiles(Folder, "*", SearchOption.AllDirectories)
            let name = path.Substring(Folder.Length).Replace('\\', '/').TrimStart('/')
            where name != Program && name != "Info.plist" && Path.GetFileName(name) != ".DS_Store"
            let hash = Convert.ToBase64String(MacProgram.Hash(File.ReadAllBytes(path)))
            select $"<key>{SecurityElement.Escape(name)}</key><dict><key>hash2</key><data>{hash}</data></dict>";

        // Only Macs too old for the game read "files" and "rules", but all want to find them.
        // A Mac leaves a .DS_Store in folders that somebody looks into.
        return $"""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">
            <dict>
            <key>files</key><dict/>
            <key>rules</key><dict/>
            <key>files2</key><dict>
            {string.Join("\n", entries)}
            </dict>
            <key>rules2</key><dict>
            <key>^.*</key><true/>
            <key>^Info\.plist$</key><dict><key>omit</key><true/><key>weight</key><real>10</real></dict>
            <key>^(.*/)?\.DS_Store$</key><dict><key>omit</key><true/><key>weight</key><real>2000</real></dict>
            </dict>
            </dict>
            </plist>
            """;
    }
}

/// <summary>
/// A program for Macs begins with commands (Apple's "load commands"), which tell the system where its parts are, and ends with its signature.
/// The directory in there ("CodeDirectory") holds a hash for each page of the program. Before these stand the hashes of what belongs to it,
/// counted backwards: 1 is Info.plist, 3 the list of files. .NET signs the program alone, with 1 empty and no room for 3.
/// </summary>
static class MacProgram
{
    const int HashSize = 32,
        InfoHash = 1,
        ListHash = 3;

    public static byte[] Seal(byte[] program, byte[] info, byte[] list)
    {
        const int ProgramMark = unchecked((int)0xFEEDFACF),
            DirectoryMark = unchecked((int)0xFADE0C02),
            Segment = 0x19,
            Signature = 0x1D;
        Expect(BitConverter.ToInt32(program, 0) == ProgramMark, "it is no program for Macs");

        // Where the numbers stand that tell of places and sizes.
        var lastSegment = FindLastCommand(program, Segment);
        int segmentMemory = lastSegment + 32,
            segmentStart = lastSegment + 40,
            segmentSize = lastSegment + 48;
        var signatureCommand = FindLastCommand(program, Signature);
        int signatureStart = signatureCommand + 8,
            signatureSize = signatureCommand + 12;
        var signature = BitConverter.ToInt32(program, signatureStart);
        int partsSize = signature + 4,
            partCount = signature + 8,
            firstPart = signature + 16;
        var directory = signature + Read(program, firstPart);
        int directorySize = directory + 4,
            pageHashesStart = directory + 16,
            otherHashCount = directory + 24,
            hashSize = directory + 36,
            pageSize = directory + 39;
        Expect(Read(program, directory) == DirectoryMark, "its signature doesn't begin with a directory");
        Expect(program[hashSize] == HashSize, "its signature has hashes of another size");

        // Missing hashes come before the others and move all that follows.
        var missing = Math.Max(0, ListHash - Read(program, otherHashCount));
        var room = missing * HashSize;
        var firstHash = directory + Read(program, pageHashesStart) - Read(program, otherHashCount) * HashSize;
        program = program.Take(firstHash).Concat(new byte[room]).Concat(program.Skip(firstHash)).ToArray();
        Add(program, partsSize, room);
        for (var part = 1; part < Read(program, partCount); part++)
            Add(program, firstPart + part * 8, room);
        Add(program, directorySize, room);
        Add(program, pageHashesStart, room);
        Add(program, otherHashCount, missing);

        // The signature lies at the end of the last segment, which takes whole pages of memory.
        const int MemoryPage = 0x4000;
        var size = program.Length - BitConverter.ToInt64(program, segmentStart);
        BitConverter.GetBytes(program.Length - signature).CopyTo(program, signatureSize);
        BitConverter.GetBytes(size).CopyTo(program, segmentSize);
        BitConverter.GetBytes((size + MemoryPage - 1) / MemoryPage * MemoryPage).CopyTo(program, segmentMemory);

        var pageHashes = directory + Read(program, pageHashesStart);
        Hash(info).CopyTo(program, pageHashes - InfoHash * HashSize);
        Hash(list).CopyTo(program, pageHashes - ListHash * HashSize);
        var page = 1 << program[pageSize];
        for (var at = 0; at < signature; at += page)
            Hash(program, at, Math.Min(page, signature - at)).CopyTo(program, pageHashes + at / page * HashSize);
        return program;
    }

    static int FindLastCommand(byte[] program, int kind)
    {
        const int Count = 16,
            First = 32,
            Size = 4;
        int found = 0,
            command = First;
        for (var left = BitConverter.ToInt32(program, Count); left > 0; left--)
        {
            if (BitConverter.ToInt32(program, command) == kind)
                found = command;
            command += BitConverter.ToInt32(program, command + Size);
        }
        Expect(found > 0, $"it has no command {kind:X}");
        return found;
    }

    static void Expect(bool isSo, string orElse)
    {
        if (!isSo)
            throw new InvalidDataException(orElse);
    }

    // The numbers of a signature begin with their highest byte.
    static int Read(byte[] program, int at) => IPAddress.NetworkToHostOrder(BitConverter.ToInt32(program, at));

    static void Add(byte[] program, int at, int more) =>
        BitConverter.GetBytes(IPAddress.HostToNetworkOrder(Read(program, at) + more)).CopyTo(program, at);

    public static byte[] Hash(byte[] data) => Hash(data, 0, data.Length);

    static byte[] Hash(byte[] data, int start, int size)
    {
        using var sha = SHA256.Create();
        return sha.ComputeHash(data, start, size);
    }
}
