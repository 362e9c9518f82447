namespace Zemvora2.Tests;

public sealed class UserConfigTests : IDisposable
{
    readonly Online _online = new();

    static UserConfig Config => UserConfig.Instance;

    public void Dispose() => _online.Dispose();

    [Fact]
    public void Settings_survive_a_restart_and_go_with_the_player()
    {
        Config.SetKey(UserConfig.KEY_BGM, false);
        Config.SetKey(UserConfig.POLICY_AGREEMENT_KEY, 1);
        Config.Init();
        Assert.False(Config.GetKey<bool>(UserConfig.KEY_BGM));
        Assert.False(Config.HasKey<int>(UserConfig.KEY_BGM));

        ServerModel.Instance.user_info.id = "8";
        Config.Validate();
        Assert.True(Config.GetKey<bool>(UserConfig.KEY_BGM));
        Assert.Equal(1, Config.GetKey<int>(UserConfig.POLICY_AGREEMENT_KEY));
    }

    [Fact]
    public void Settings_that_were_not_read_yet_overwrite_nothing()
    {
        LoggedErrors.Expect("Not initialized!");
        var unread = new UserConfig();
        unread.SetKey(UserConfig.KEY_BGM, false);
        Assert.False(unread.HasKey<bool>(UserConfig.KEY_BGM));
        unread.Init();
        Assert.True(unread.GetKey<bool>(UserConfig.KEY_BGM));
    }

    [Fact]
    public void A_damaged_file_gives_the_usual_settings()
    {
        Config.SetKey(UserConfig.KEY_BGM, false);
        foreach (var file in Directory.GetFiles(Device.DataFolder, "*.dat"))
            File.WriteAllText(file, "garbage");
        Config.Init();
        Assert.True(Config.GetKey<bool>(UserConfig.KEY_BGM));
    }
}
