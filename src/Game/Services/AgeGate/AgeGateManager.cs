using System.Globalization;
using ServerDatas;
using Zemvora2;

namespace KzmAgeGate;

/// <summary>
/// Asks a player once for their age. Children need a guardian's consent. What the server keeps of the answer is what holds; a player
/// who gave none is asked again at the next start.
/// </summary>
public sealed class AgeGateManager
{
    /// <summary>How the age is asked for.</summary>
    public enum EAgeInputStyle
    {
        None,
        Age,
        BirthDay,
    }

    const string DateFormat = "yyyyMMdd";

    public static AgeGateManager Instance => SingletonController.Get<AgeGateManager>();

    static UserProfile Profile => ServerModel.Instance.user_profile;
    static DateTime Now => TimeManager.serverTime;

    public EAgeInputStyle AgeInputStyle => (EAgeInputStyle)Setting("INPUT_STYLE", 0);

    /// <summary>Whoever is younger needs a guardian.</summary>
    public int BasisAge => Setting("BASIS_AGE_KR", 15);

    /// <summary>The least number of years by which the guardian is older.</summary>
    public int NokAgeDiff => Setting("NOK_AGE_DIFF_KR", 15);
    public int AdultAge => Setting("ADULT_AGE_KR", 19);
    public int MaxAge => Setting("MAX_AGE", 99);

    /// <summary>The profile has an answer with an age.</summary>
    public bool IsPassed =>
        TimeManager.GetParseDate(Profile.age_updated).Year > 1999 && (Profile.age.ToInt() > 0 || BirthDay is not null);
    DateTime? BirthDay => ParseBirthDay(Profile.birthday);

    /// <summary>0 until the player has passed.</summary>
    public int Age =>
        !IsPassed ? 0
        : BirthDay is { } birthday ? CalcAge(birthday)
        : Profile.age.ToInt() + CalcAge(TimeManager.GetParseDate(Profile.age_updated));

    /// <summary>In whole years; the birthday itself counts as reached.</summary>
    public static int CalcAge(DateTime date) =>
        Now.Year - date.Year - (Now.Month < date.Month || (Now.Month == date.Month && Now.Day < date.Day) ? 1 : 0);

    public static DateTime? ParseBirthDay(string text) =>
        DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date
            : null;

    /// <summary>The table names the keys of all texts.</summary>
    public static string GetLocale(string key) =>
        (Statics.Instance.age_gate.GetValueOrDefault(key)?.value ?? key).Locale();

    /// <summary>Asks, and reports when the player has answered or declined to.</summary>
    public void ShowPopup(Action onHide) => PopupManager.Instance.Show<PopupAgeGate>(closedCallback: _ => onHide());

    /// <summary>Tells the server. An age without a birthday counts from today; no answer is an age of 0.</summary>
    internal static void Save(int age, DateTime? birthday, Action<bool> done)
    {
        // Nobody is given a birthday that most years lack.
        if (birthday is null && age > 0)
            birthday = (Now is { Month: 2, Day: 29 } ? Now.AddDays(-1) : Now).AddYears(-age);
        Server.Instance.userProfile_update_age(done, age, birthday?.ToString(DateFormat, CultureInfo.InvariantCulture));
    }

    static int Setting(string key, int missing) =>
        Statics.Instance.age_gate.TryGetValue(key, out var row) ? row.value.ToInt() : missing;
}
