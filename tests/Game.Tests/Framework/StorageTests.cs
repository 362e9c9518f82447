/*
 * Checks that saved data survives and that failures leave something usable, for object files,
 * plain text files, preferences and the AES helper. xUnit makes a new instance for each test, so
 * each gets a folder of its own, which Dispose deletes with its contents. Failures are provoked by
 * putting a directory where a file has to be written, or by spoiling a file by hand.
 */
using KZMFramework;

namespace Zemvora2.Tests;

public sealed class StorageTests : IDisposable
{
    /// <summary>
    /// The Korean letters and the space make every path here a non-ASCII one, and the Guid keeps
    /// tests apart.
    /// </summary>
    readonly string _folder = Path.Combine(Path.GetTempPath(), "한글 " + Guid.NewGuid()).Replace('\\', '/');

    public StorageTests() => Directory.CreateDirectory(_folder);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Object_file_comes_back_and_refuses_another_key()
    {
        var map = new FileMap();
        map.Set("BGM", true);
        map.Set("LANGUAGE", "ko");
        // The same key now holds a bool and an int. Neither replaces the other, since values are
        // looked up by type as well as by key.
        map.Set("BGM", 3);
        Assert.Equal(FileIOExtension.EReturn.SUCCESS, FileIOExtension.SaveAsFile(map, _folder + "/a/b.dat", "key"));

        var back = FileIOExtension.LoadFromFile<FileMap>(_folder + "/a/b.dat", "key")!;
        Assert.True(back.Get<bool>("BGM"));
        Assert.Equal(3, back.Get<int>("BGM"));
        Assert.Equal("ko", back.Get<string>("LANGUAGE"));
        // A wrong key gives null rather than an exception. The unreadable file stays in place and
        // an identical copy appears beside it as .damaged.
        Assert.Null(FileIOExtension.LoadFromFile<FileMap>(_folder + "/a/b.dat", "other"));
        Assert.Equal(File.ReadAllBytes(_folder + "/a/b.dat"), File.ReadAllBytes(_folder + "/a/b.dat.damaged"));
    }

    [Fact]
    public void Failed_save_leaves_the_old_file()
    {
        LoggedErrors.Expect("A file operation failed");
        var path = _folder + "/kept.txt";
        SafeFile.Write(path, "old");
        Directory.CreateDirectory(_folder + "/taken.new"); // as good as a full disk
        Assert.False(FileHelper.WriteAllText(_folder + "/taken", "new"));
        Assert.NotNull(FileHelper.lastErrorMsg);
        Assert.True(FileHelper.TryReadAllText(path, out var text));
        Assert.Equal("old", text);
        Assert.Null(FileHelper.lastErrorMsg);
        // kept.txt has to be the one file left, so the failed write may not leave a partial file
        // behind.
        Assert.Single(Directory.GetFiles(_folder));
    }

    [Fact]
    public void Damaged_preferences_come_back_from_their_copy()
    {
        Device.UseFolder(_folder);
        var id = Device.Id;
        Prefs.SetInt("since", 1);
        Prefs.Save();

        // The JSON breaks off after the first key, so neither value can come from this file.
        // Calling UseFolder again makes the preferences load anew.
        File.WriteAllText(_folder + "/preferences.json", "{\"device_id\": ");
        Device.UseFolder(_folder);
        Assert.Equal((id, 1), (Device.Id, Prefs.GetInt("since")));
    }

    [Fact]
    public void Preferences_that_could_not_be_saved_are_saved_later()
    {
        LoggedErrors.Expect("The preferences could not be saved");
        Device.UseFolder(_folder);
        Directory.CreateDirectory(_folder + "/preferences.json.new"); // as good as a full disk
        Prefs.SetInt("level", 7);
        // This step tries to save and fails, which logs the expected error. The value must stay
        // pending, so that a later try succeeds once the directory is gone.
        App.Step();
        Directory.Delete(_folder + "/preferences.json.new");
        Assert.True(App.RunUntil(() => File.Exists(_folder + "/preferences.json"), 15));
    }

    /// <summary>
    /// A short key is repeated until it fills 32 characters, so "abc" goes in ten times and then
    /// "ab" follows. A longer one is cut after its first 32.
    /// </summary>
    [Theory]
    [InlineData("abc", "abcabcabcabcabcabcabcabcabcabcab")]
    [InlineData("0123456789012345678901234567890123", "01234567890123456789012345678901")]
    public void Keys_have_32_characters(string key, string full) => Assert.Equal(full, AES.SetSecretKey32(key));

    [Fact]
    public void Fixed_cipher_text_decrypts()
    {
        Assert.Equal("fixed text", AES.Decrypt("BhPpY7oN0WmYUkpersJu1g==", "abc")); // made with another tool
        // Text that cannot be decrypted comes back as it is, while the word "null" gives empty
        // text.
        Assert.Equal("not encrypted", AES.Decrypt("not encrypted", "abc"));
        Assert.Equal("", AES.Decrypt("null", "abc"));
    }
}
