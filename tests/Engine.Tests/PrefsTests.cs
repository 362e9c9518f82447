namespace Engine.Tests;

public sealed class PrefsTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("prefs").FullName;

    public PrefsTests() => Device.UseFolder(_folder);

    public void Dispose()
    {
        App.IsHeadless = true;
        App.Reset();
        Directory.Delete(_folder, recursive: true);
    }

    string Stored(string key) => JsonNode.Parse(File.ReadAllText(_folder + "/preferences.json"))[key].Value;

    [Fact]
    public void A_counter_is_known_at_once_and_stored_every_few_seconds_with_other_changes_and_at_the_end()
    {
        Prefs.SetInt("level", 1);
        App.Step();
        Count(1);
        Assert.Equal("", Stored("seconds"));
        Assert.Equal(1, Prefs.GetInt("seconds"));

        Prefs.SetInt("level", 2);
        App.Step();
        Assert.Equal("1", Stored("seconds"));

        for (var second = 2; second <= 6; second++)
        {
            App.RunUntil(static () => false, 1.01);
            Count(second);
            Assert.Equal(second == 6 ? "6" : "1", Stored("seconds"));
        }

        Count(7);
        Assert.Equal("6", Stored("seconds"));
        App.Quit();
        App.Step();
        Assert.Equal("7", Stored("seconds"));

        static void Count(int seconds)
        {
            Prefs.SetCounter("seconds", seconds);
            App.Step();
        }
    }

    [Fact]
    public void A_worker_that_writes_counters_never_puts_older_values_over_a_change()
    {
        App.IsHeadless = false;
        for (var round = 1; round <= 30; round++)
        {
            App.RunUntil(static () => false, 5.1);
            Prefs.SetCounter("seconds", round);
            App.Step();
            Prefs.SetInt("level", round);
            App.Step();
            Assert.Equal((round, round), (int.Parse(Stored("seconds")), int.Parse(Stored("level"))));
        }
        App.RunUntil(static () => false, 5.1);
        Prefs.SetCounter("seconds", 31);
        App.Step();
        Assert.True(SpinWait.SpinUntil(() => Stored("seconds") == "31", TimeSpan.FromSeconds(20)));
        App.Quit();
        App.Step();
    }

    [Fact]
    public void Renamed_keys_take_the_place_of_old_ones_and_others_stay()
    {
        Prefs.SetText("guest_name", "Anna");
        Prefs.SetFloat("guest_volume", 0.5f);
        Prefs.SetText("7_name", "Ben");
        Prefs.SetText("8_name", "Carl");
        Prefs.Rename("guest_", "7_");
        Assert.Equal(
            ("Anna", 0.5f, "Carl", false),
            (Prefs.GetText("7_name"), Prefs.GetFloat("7_volume"), Prefs.GetText("8_name"), Prefs.HasAny("guest_"))
        );
    }
}
