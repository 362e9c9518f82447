using KzmAgeGate;

namespace Zemvora2.Tests;

public sealed class AgeGateTests : GameTest
{
    public AgeGateTests()
    {
        Time.Clock.Simulate(new(2028, 2, 29, 12, 0, 0, TimeSpan.Zero));
        Statics.Instance.LoadFromLocal();
        Serve();
        Online.LogIn();
    }

    [Theory]
    [InlineData("20180228", 10)]
    [InlineData("20180301", 9)]
    [InlineData("20160229", 12)]
    public void A_birthday_counts_as_reached(string birthday, int age) =>
        Assert.Equal(age, AgeGateManager.CalcAge(AgeGateManager.ParseBirthDay(birthday)!.Value));

    [Theory] // age, birthday and last answer in the profile → the age that holds; 0 asks again
    [InlineData("30", "", "2026-02-28 09:00:00", 32)]
    [InlineData("30", "20000101", "2026-02-28 09:00:00", 28)]
    [InlineData("0", "", "2026-02-28 09:00:00", 0)]
    [InlineData("30", "", "1999-12-31 09:00:00", 0)]
    [InlineData("30", "", "", 0)]
    public void The_server_remembers_the_answer(string age, string birthday, string updated, int holds)
    {
        ServerModel.Instance.user_profile = new()
        {
            age = age,
            birthday = birthday,
            age_updated = updated,
        };
        Assert.Equal((holds, holds > 0), (AgeGateManager.Instance.Age, AgeGateManager.Instance.IsPassed));
    }

    [Fact]
    public void A_child_needs_a_guardian_who_is_old_enough()
    {
        var isClosed = false;
        AgeGateManager.Instance.ShowPopup(() => isClosed = true);
        Online.Until(static () => PopupManager.Instance.topPopup is PopupAgeGate { TakesInput: true });
        var popup = (PopupAgeGate)PopupManager.Instance.topPopup!;

        popup.INP_Age.Text = "0";
        Press(popup); // does nothing
        popup.INP_Age.Text = "12";
        Press(popup);
        Press(popup);
        (popup.INP_Year.Text, popup.INP_Month.Text, popup.INP_Day.Text) = ("2005", "1", "1");
        Press(popup);
        Assert.False(popup.OBJ_Style2.ActiveSelf); // told that 11 years are too few
        Press(popup);
        (popup.INP_Year.Text, popup.INP_Month.Text, popup.INP_Day.Text) = ("1990", "2", "30");
        Press(popup); // there is no such day
        popup.INP_Day.Text = "3";
        Press(popup);
        Online.Until(() => isClosed);
        Assert.Equal((12, "20160228"), (AgeGateManager.Instance.Age, ServerModel.Instance.user_profile.birthday));
    }

    static void Press(PopupAgeGate popup)
    {
        App.Step();
        popup.BTN_Ok.Click();
        App.Step();
    }
}
