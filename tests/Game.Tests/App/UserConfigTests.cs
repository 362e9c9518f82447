/*
 * Checks how settings are stored, read again and carried over from one user to the next.
 * Config.Init stands for a restart, since it reads what was saved, and a new user id followed by
 * Config.Validate stands for a change of player. The tests share the static UserConfig.Instance,
 * so every test gets its own Online, which is disposed of afterwards.
 */
using ServerStatics;

namespace Zemvora2.Tests;

public sealed class UserConfigTests : IDisposable
{
    readonly Online _online = new();

    static UserConfig Config => UserConfig.Instance;

    public void Dispose() => _online.Dispose();

    [Fact]
    public void Sound_and_agreements_survive_a_restart_and_hold_for_whoever_plays()
    {
        Config.SetKey(UserConfig.KEY_BGM, false);
        Config.SetKey(UserConfig.POLICY_AGREEMENT_KEY, 1);
        Config.Init();
        Assert.False(Config.GetKey<bool>(UserConfig.KEY_BGM));
        // A key is looked up together with its type: the stored bool is not found as an int.
        Assert.False(Config.HasKey<int>(UserConfig.KEY_BGM));

        ServerModel.Instance.user_info.id = "8";
        Config.Validate();
        Assert.False(Config.GetKey<bool>(UserConfig.KEY_BGM));
        Assert.Equal(1, Config.GetKey<int>(UserConfig.POLICY_AGREEMENT_KEY));
    }

    [Fact]
    public void Settings_that_were_not_read_yet_overwrite_nothing()
    {
        LoggedErrors.Expect("Not initialized!");
        // This instance has not run Init, so SetKey logs the expected error and keeps nothing.
        // After Init the music is on, not the false that was set.
        var unread = new UserConfig();
        unread.SetKey(UserConfig.KEY_BGM, false);
        Assert.False(unread.HasKey<bool>(UserConfig.KEY_BGM));
        unread.Init();
        Assert.True(unread.GetKey<bool>(UserConfig.KEY_BGM));
    }

    /// <summary>
    /// The first pattern spoils only names that end in .dat and leaves the copy, so the stored
    /// false returns. The second spoils the copy too, and the usual true is left.
    /// </summary>
    [Theory]
    [InlineData("*.dat", false)]
    [InlineData("*.dat*", true)]
    public void Damaged_settings_come_back_from_their_copy_and_else_are_the_usual_ones(string damaged, bool hasMusic)
    {
        Config.SetKey(UserConfig.KEY_BGM, false);
        foreach (var file in Directory.GetFiles(Device.DataFolder, damaged))
            File.WriteAllText(file, "garbage");
        Config.Init();
        Assert.Equal(hasMusic, Config.GetKey<bool>(UserConfig.KEY_BGM));
    }

    [Fact]
    public void The_device_speaks_its_systems_language_until_it_is_told_another_whoever_plays()
    {
        Assert.Equal(["ko", "en", "en"], new[] { "Korean", "English", "Thai" }.Select(LocaleUrl.GetLocaleCode));
        Assert.Equal("ko", LocaleUrl.Language);

        StartOptions.Current = new() { Language = "en" };
        Config.Init();
        // The start option is taken away again, so the last check can only be met by a remembered
        // language.
        StartOptions.Current = new();
        ServerModel.Instance.user_info.id = "8";
        Config.Validate();
        Config.Init();
        Assert.Equal("en", LocaleUrl.Language);
    }

    [Fact]
    public void English_that_was_chosen_before_the_preferences_held_the_language_stays()
    {
        Prefs.Delete(UserConfig.KEY_LANGUAGE);
        Config.SetKey(UserConfig.KEY_LANGUAGE, "en");
        Config.Init();
        Assert.Equal("en", LocaleUrl.Language);
    }
}
