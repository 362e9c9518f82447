/*
 * Checks what a server finds again in its data folder after a kill, after damage to its files and
 * after a restart with changed tables. A TestServer holds the content, the clock and the data
 * folder, and a TestClient logs in and calls the API. To play a kill, a test copies the files of a
 * running server to another folder and starts a second server there, so the first need not stop.
 * Damage spoils such files, and the next login shows which state was taken up.
 */
namespace GameServer.Tests;

public class StorageTests
{
    [Fact]
    public async Task A_server_that_was_killed_has_all_that_it_answered()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        for (var i = 1; i <= 20; i++)
        {
            await client.Call("userflag/update", ("key", "A"), ("value", i));
            // Of the 20 updates, the 7th and the 14th are followed by a check. The first server
            // runs on in between, so the files are caught in the middle of work and not after a
            // clean stop.
            if (i % 7 != 0)
                continue;
            // What lies on the disk at this moment is what a killed process leaves.
            var left = Directory.CreateDirectory(test.Data + i).FullName;
            // The copies go to a neighbour of the data folder, such as data7, because a second
            // server is refused in a folder that is in use. They vanish with the temporary folder
            // when the test server is disposed.
            foreach (var file in Directory.EnumerateFiles(test.Data))
                File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
            await using var next = await test.StartOther(left);
            var player = TestClient.Of(next);
            await player.LogIn();
            Assert.Equal(i.ToString(), (await player.Call("userflag")).At("user_flag_set", "A", "value").GetString());
        }
    }

    /// <summary>After a kill, with one result copied, a second only checkpointed, and a flag only in the write-ahead log.</summary>
    [Theory]
    [InlineData("players.db", "missing, emptied, halved, garbled, a folder", Recovery.Restored, 1)]
    [InlineData("players.db", "locked", Recovery.NotNeeded, 2)]
    [InlineData("players.db-wal", "missing, emptied, garbled, one letter, a folder", Recovery.Restored, 2)]
    [InlineData("players.db-wal", "locked", Recovery.NotNeeded, 2)]
    [InlineData("players.db.copy", "missing, emptied, halved, garbled, a folder, locked", Recovery.NotNeeded, 2)]
    [InlineData("players.db.serial", "missing, emptied, garbled, a folder, locked", Recovery.NotNeeded, 2)]
    [InlineData("players.db*", "emptied, halved, garbled", Recovery.StartedAnew, 0)]
    [InlineData("players.db*", "missing, a folder", Recovery.NotNeeded, 0)]
    [InlineData("players.db*", "locked", Recovery.NotNeeded, 2)]
    public async Task Damage_is_noticed_and_the_latest_sound_state_goes_on(
        string files,
        string damages,
        Recovery recovery,
        int stars
    )
    {
        // The stars tell which state was taken up. Two stages give one star each, so 2 means that
        // nothing was lost, 1 that the older copy had to serve, and 0 that the player began anew.
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        for (var stage = 1; stage <= 2; stage++)
            await client.Call(
                "stageext/attr/set",
                ("season", 1),
                ("stage", stage),
                ("attr_set", """{"star_cnt":"1"}""")
            );
        await client.Call("userflag/update", ("key", "A"), ("value", 1));
        foreach (var damage in damages.Split(", "))
        {
            // Every damage gets its own copy of the untouched files, so that one cannot influence
            // the next.
            var left = Directory.CreateDirectory($"{test.Data} {damage}").FullName;
            foreach (var file in Directory.EnumerateFiles(test.Data))
                File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
            // GetFiles returns a finished array, so Damage may delete files or put folders in
            // their place while the loop runs.
            foreach (var file in Directory.GetFiles(left, files))
                Damage(file, damage);

            // The folder is started twice. The first start must report the expected recovery, the
            // second must find nothing left to repair and still show the same stars.
            foreach (var expected in new[] { recovery, Recovery.NotNeeded })
            {
                await using var next = await test.StartOther(left);
                var found = (await TestClient.Of(next).LogIn()).At("user_attr", "star").GetInt32();
                // The damage stands on both sides only so that a failure names it, since one row
                // tries several.
                Assert.Equal((damage, expected, stars), (damage, next.Recovery, found));
            }
            // The servers on the copies write to the same list as the first one, so a recovery
            // that is logged as an error fails here.
            Assert.Empty(test.Errors);
        }
    }

    [Fact]
    public async Task A_purchase_reaches_the_copy_within_ten_seconds_even_if_the_player_rests()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        for (var bought = 1; bought <= 2; bought++)
            await client.Call("payment/package", ("package_id", 1));
        // A new player has 3 of item 11 and the package adds 2. The copy holds 3 + 2 = 5 here, so
        // the first purchase is in it and the second still waits; with both it holds 3 + 2 + 2 =
        // 7.
        Assert.Equal(5, await ItemsInCopy());
        test.Move(10);
        // The moved clock rings the timers, but the copy may be finished a little later, so this
        // looks up to 100 times with 10 ms of real time in between.
        for (var tries = 0; tries < 100 && await ItemsInCopy() == 5; tries++)
            await Task.Delay(10, TestContext.Current.CancellationToken);
        Assert.Equal(7, await ItemsInCopy());

        // Reads the copy by letting a server start from it alone, in a new folder without a
        // players.db. The item count of the login is then what the copy holds.
        async Task<int> ItemsInCopy()
        {
            var folder = Directory.CreateDirectory(Path.Combine(test.Data, Guid.NewGuid().ToString())).FullName;
            File.Copy(Path.Combine(test.Data, "players.db.copy"), Path.Combine(folder, "players.db.copy"));
            await using var server = await test.StartOther(folder);
            return (await TestClient.Of(server).LogIn()).At("item_set", "11", "count").GetInt32();
        }
    }

    [Fact]
    public async Task One_changed_letter_of_a_player_is_damage_and_the_file_is_set_aside()
    {
        await using var test = new TestServer();
        // This server is disposed before the file is changed, because the next start takes the
        // same folder.
        await using (var first = await test.StartOther(test.Data))
            await TestClient.Of(first).LogIn();
        Damage(Path.Combine(test.Data, "players.db"), "one letter");
        Assert.Equal(Recovery.Restored, (await test.Start()).Recovery);
        // One is the restored file in use, the other the damaged one, which keeps its name in a
        // folder further down.
        Assert.Equal(2, Directory.GetFiles(test.Data, "players.db", SearchOption.AllDirectories).Length);
    }

    /// <summary>
    /// Spoils one file in place. It is read first, so it must exist and be readable. The cases that
    /// leave no writable file return early, since the write at the end would bring it back or fail.
    /// </summary>
    static void Damage(string file, string how)
    {
        var bytes = File.ReadAllBytes(file);
        switch (how)
        {
            case "missing":
                File.Delete(file);
                return;
            // With something inside, the folder cannot be removed by a plain delete.
            case "a folder":
                File.Delete(file);
                Directory.CreateDirectory(file + "/full");
                return;
            case "locked": // shows nothing to the administrator, for whom every file is open
                if (!OperatingSystem.IsWindows())
                    File.SetUnixFileMode(file, UnixFileMode.None);
                return;
            case "emptied":
                bytes = [];
                break;
            case "halved":
                bytes = bytes[..(bytes.Length / 2)];
                break;
            // The fixed seed gives the same bytes on every run, and the length stays as it was.
            case "garbled":
                new Random(1).NextBytes(bytes);
                break;
            // Turns Seasons into Reasons wherever it stands. Size and form stay the same, so only
            // a check of the content can notice. A changed place no longer matches, which is what
            // ends the loop.
            case "one letter":
                while (bytes.AsSpan().IndexOf("Seasons"u8) is >= 0 and var at)
                    bytes[at] = (byte)'R';
                break;
        }
        File.WriteAllBytes(file, bytes);
    }

    [Fact]
    public async Task Two_servers_never_share_their_players()
    {
        await using var test = new TestServer();
        await test.Start();
        // The first server still runs, so the folder is taken. The message is checked as well,
        // because other troubles with files are also an IOException.
        var error = await Assert.ThrowsAsync<IOException>(() => test.StartOther(test.Data));
        Assert.Contains("Another server", error.Message);
    }

    [Fact]
    public async Task A_table_is_sent_again_when_it_changed()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        var tables = (await client.LogIn()).At("statics");
        // Builds what a client sends when it holds every table it was given: an object from table
        // name to version.
        var held =
            "{"
            + string.Join(
                ',',
                tables.EnumerateObject().Select(table => $"\"{table.Name}\":{table.Value.At("version")}")
            )
            + "}";
        // When nothing is out of date, statics is missing altogether rather than empty.
        Assert.False((await client.LogIn(versions: held)).TryGetProperty("statics", out _));

        test.WriteTable("item", """[{"id":11},{"id":12}]""");
        // Start disposes the old server, so the client must be made anew. The held versions are
        // still the earlier ones, so only the rewritten table should come back.
        client = TestClient.Of(await test.Start());
        var changed = Assert.Single((await client.LogIn(versions: held)).At("statics").EnumerateObject());
        Assert.Equal(("item", 2), (changed.Name, changed.Value.At("data").GetArrayLength()));
    }
}
