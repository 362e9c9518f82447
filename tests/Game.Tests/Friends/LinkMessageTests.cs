/*
 * Drives SnsMsgSender on the YELKO platform and checks the flag that its callback delivers, plus
 * the alert a refusal leaves behind. SendHeart wraps the callback in Ask, so a test can treat a
 * send as a plain function. Tests that need their own table or people data write it before Start,
 * because the launch has to find it in place.
 */
namespace Zemvora2.Tests;

/// <summary>Messages to friends over the platform.</summary>
public sealed class LinkMessageTests : GameTest
{
    const string Milo = "yelko-102";

    void Start()
    {
        StartToWorlds(Sns.Platform.YELKO);
        SendPlatformMessages();
    }

    static bool SendHeart(string friend = Milo) =>
        Ask(done => SnsMsgSender.SendHeart((isSent, _) => done(isSent), friend));

    [Fact]
    public void The_same_message_to_the_same_friend_is_sent_every_other_time()
    {
        Start();
        // Nothing moves Now between the three calls, so the third success comes from the refusal
        // before it and not from elapsed time.
        Assert.Equal([true, false, true], [SendHeart(), SendHeart(), SendHeart()]);
    }

    [Fact]
    public void After_its_cool_time_a_message_is_sent_again_at_once()
    {
        Start();
        Assert.True(SendHeart());
        // Without this jump the second send would be the refused one of the alternating pattern.
        Now += TimeSpan.FromHours(6);
        Assert.True(SendHeart());
    }

    [Theory]
    [InlineData("yelko-109")] // within the game
    [InlineData("yelko-110")] // on the platform
    public void A_friend_who_blocks_messages_gets_none(string friend)
    {
        Start();
        Assert.False(SendHeart(friend));
        Assert.Contains("E_YELKO_MSG_BLOCKED".Locale(), AnswerAlert());
    }

    [Theory] // the clock starts at 09:00 in local server time
    [InlineData("08:00:00", "10:00:00", true)]
    [InlineData("23:00:00", "09:30:00", true)]
    [InlineData("23:00:00", "08:00:00", false)]
    public void The_night_holds_messages_back_and_calls_them_sent(string start, string end, bool isNight)
    {
        WriteTable(
            "systems",
            $$"""
            [{"key": "yelko_msg_night_block_enable", "value": "1"}, {"key": "yelko_msg_night_block_start_time", "value": "1970-01-01 {{start}}"},
             {"key": "yelko_msg_night_block_end_time", "value": "1970-01-01 {{end}}"}]
            """
        );
        Start();
        // Two sends tell the cases apart. By day the second is refused; at night both report true.
        // At 09:00 the span 23:00 to 09:30 wraps past midnight and still holds, while 23:00 to
        // 08:00 has ended.
        Assert.Equal([true, isNight], [SendHeart(), SendHeart()]);
    }

    [Fact]
    public void An_answer_after_the_time_out_counts_for_no_other_message()
    {
        WritePeople("""{"enabled": true, "user_id": "anna", "failures": {"LinkMessage": "1003"}}""");
        Start();
        List<(bool, string)> answers = [];
        SnsMsgSender.InviteFriend((isSent, friend) => answers.Add((isSent, friend)), "ben");
        SnsMsgSender.InviteFriend((isSent, friend) => answers.Add((isSent, friend)), "cy");
        Pass(1);
        // The first invitation has had its second to fail by now, so clearing the failures lets
        // the one to "cy" succeed.
        TestUser.Instance.Failures.Clear();

        // The platform's error is answered only when its alert has been read.
        Until(() => answers.Count == 1);
        ((SimplePopup)TopPopup!).BTN_center.Click();
        // Leaves time for the late error to arrive. Counted for "cy", it would turn that answer
        // false or add a third.
        Pass(1);

        Assert.Equal([(false, "ben"), (true, "cy")], answers);
    }
}
