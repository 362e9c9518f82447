/*
 * Leads players through the age gate and checks the age, the state and the profile that remain.
 * The constructor sets the clock to a leap day and starts the game; Open shows the popup, whose
 * callback puts the final state into _outcome. Tests tell an age, let AnswerAsGuardian fill in the
 * guardian's page where a child needs one, and wait until _outcome is set.
 */
using KZMAds;
using KzmAgeGate.Core;
using KzmAgeGate.View;

namespace Zemvora2.Tests;

public sealed class AgeGateTests : GameTest
{
    /// <summary>
    /// Null as long as the gate has not ended; xUnit makes a new instance for each case, so nothing
    /// is left from another test.
    /// </summary>
    EUserState? _outcome;

    public AgeGateTests()
    {
        // On 29 February, a birthday on 28 February has been reached and one on 1 March has not:
        // 2018 gives 10 and 9.
        Now = new(2028, 2, 29, 12, 0, 0, TimeSpan.Zero);
        StartToWorlds();
    }

    static AgeGateManager Gate => AgeGateManager.Instance;
    static AgeGate_MainView Popup => SceneManager.FindFirst<AgeGate_MainView>()!;

    void Open() => Gate.ShowPopup(onShow: null, (state, _) => _outcome = state);

    /// <summary>
    /// Takes year, month and day in the order of the page's fields. The page appears only after the
    /// button is pressed, hence the wait for three fields; Zip would silently skip any that were
    /// missing.
    /// </summary>
    static void AnswerAsGuardian(params string[] date)
    {
        var view = Popup._confirmView;
        Press(view.CFV_BTN_Ok);
        Until(() => DateFields.Count == 3);
        foreach (var (input, text) in DateFields.Zip(date))
            input.Text = text;
        Press(view._webView.OBJ_page.GetInChildren<Button>()!);
    }

    static List<InputField> DateFields => [.. Popup._confirmView._webView.OBJ_page.AllInChildren<InputField>()];

    [Theory]
    [InlineData("20180228", 10)]
    [InlineData("20180301", 9)]
    [InlineData("20160229", 12)]
    public void A_birthday_counts_as_reached(string birthday, int age) =>
        Assert.Equal(age, Gate.CalcAge(AgeGateManager.TryParseBirthDay(birthday)!.Value));

    /// <summary>
    /// An age told as 30 two years ago holds as 32 now, but a birthday outweighs it: 2000 gives 28.
    /// An age of "0" is a failed answer, and an empty or very old date counts as never asked.
    /// </summary>
    [Theory] // age, birthday and last answer in the profile → what holds
    [InlineData("30", "", "2026-02-28 09:00:00", 32, EUserState.Passed)]
    [InlineData("30", "20000101", "2026-02-28 09:00:00", 28, EUserState.Passed)]
    [InlineData("0", "", "2026-02-28 09:00:00", 0, EUserState.Unsuccessful)]
    [InlineData("30", "", "1999-12-31 09:00:00", 0, EUserState.Unasked)]
    [InlineData("30", "", "", 0, EUserState.Unasked)]
    public void The_server_remembers_the_answer(
        string age,
        string birthday,
        string updated,
        int holds,
        EUserState state
    )
    {
        Model.user_profile = new()
        {
            age = age,
            birthday = birthday,
            age_updated = updated,
        };
        Gate.UpdateAgeFromServer();
        Assert.Equal((holds, state), (Gate.Age, Gate.UserState));
    }

    [Fact]
    public void A_child_is_led_through_the_guardians_page_and_then_sees_no_videos()
    {
        Open();
        TellAge(12);
        AnswerAsGuardian("2005", "1", "1"); // 11 years are too few
        Press(Popup._failAgeDiffView.FADV_BTN_Ok);
        AnswerAsGuardian("1990", "2", "30");
        Until(static () => TextOf(Popup).Contains("날짜를 확인해 주세요"));
        Assert.Contains("년 | 1990 | 월 | 2 | 일 | 30", TextOf(Popup));
        Assert.Equal(["1990", "2", "30"], DateFields.Select(static field => field.Text)); // nothing is typed twice
        // Tab leads from the month to the day, and Backspace turns "30" into "3", which makes the
        // date a real one.
        DateFields[1].Activate();
        Input.Press(Key.Tab);
        Pass(0.1);
        Input.Press(Key.Backspace);
        Pass(0.1);
        Press(Popup._confirmView._webView.OBJ_page.GetInChildren<Button>()!);
        Until(() => _outcome is not null);

        Assert.Equal((EUserState.Passed, 12, "20160228"), (_outcome, Gate.Age, Model.user_profile.birthday));
        Assert.False(AdsManager.Instance.CheckRewardVideoUsable(AdsManager.ERewardVideoPlacementId.BUY_HEART, false));
    }

    [Fact]
    public void A_page_that_fails_leads_back_to_the_question_and_says_why()
    {
        Gate.ConfirmUrl = KzmGameService.ApiSpec.ServerUrl + "no-such-page";
        Open();
        TellAge(12);
        Press(Popup._confirmView.CFV_BTN_Ok);
        Until(static () => TextOf(Popup).Contains("PAGE_NOT_LOADED".Locale()));
        // The button still works and no outcome has been reported, so the player can try again or
        // cancel.
        Assert.Equal((true, null), (Popup._confirmView.CFV_BTN_Ok.IsActiveAndEnabled, _outcome));
        Press(Popup._confirmView.CFV_BTN_Cancel);
        Until(() => _outcome is not null);
        Assert.Equal(EUserState.Unsuccessful, _outcome);
    }

    [Fact]
    public void A_guardian_who_is_no_adult_ends_it_unanswered_and_a_video_asks_again()
    {
        Open();
        TellAge(1);
        // Born in 2010, this guardian is 18 on the test's day. Unlike too small a difference in
        // age, this ends the gate at once, and the profile keeps "0", so the next video has to ask
        // again.
        AnswerAsGuardian("2010", "1", "1");
        Until(() => _outcome is not null);
        Assert.Equal((EUserState.Unsuccessful, "0"), (_outcome, Model.user_profile.age));

        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        var video = new Reply();
        AdsManager.Instance.ShowRewardVideo(video.Take, AdsManager.ERewardVideoPlacementId.MESSAGE_BOX);
        TellAge(30);
        Assert.False(Gate.OnBackButton()); // nothing can be taken back while it is saved
        Until(() => video.IsDone);
        Assert.True(video.IsSuccess);
    }
}
