namespace GameServer;

/// <summary>Small named values that the client keeps here. A name is taken as it stands: one begins with a blank.</summary>
static class Flags
{
    [Api("userflag")]
    public static void Show(Call call) => call.Answer.Show("user_flag_set");

    [Api("userflag/update")]
    public static void Set(Call call)
    {
        call.Player.Flags[call.Text("key")] = new Flag { Value = call.Text("value"), Updated = call.Now };
        call.Answer.Show("user_flag_set");
    }

    [Api("userflag/del")]
    public static void Delete(Call call)
    {
        foreach (var key in call.List("key_list"))
            call.Player.Flags.Remove(key);
    }
}
