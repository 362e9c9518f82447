namespace CrossPromotion.UI;

/// <summary>What a special offer's "badge_label" says about it.</summary>
public enum LabelStatus
{
    Normal = 0,
    Update = 1,
    Events = 2,
    FeverTime = 3,
    PreOrder = 4,
    MAX = 5,
}

/// <summary>The label and the countdown of a special offer, on the badge as in the list.</summary>
static class OfferLooks
{
    /// <summary>By <see cref="LabelStatus"/>.</summary>
    static readonly string[] _labelPictures =
    [
        "icon_star_full",
        "icon_megaphone",
        "icon_gift",
        "icon_bell",
        "icon_calendar",
    ];

    /// <summary>A label that has no picture shows none.</summary>
    public static void ShowLabel(Image image, int label)
    {
        image.Sprite = _labelPictures.ElementAtOrDefault(label) is { } picture ? Assets.FindSprite(picture) : null;
        image.IsEnabled = image.Sprite is not null;
        if (image.IsEnabled)
            image.SetNativeSize();
    }

    /// <summary>Shows the days that are left, and on the last day the time, until the end has passed.</summary>
    public static IEnumerator Co_CountDown(DateTime end, Func<DateTime> now, Label days, Label time)
    {
        var second = new Delay(1);
        while (true)
        {
            var left = end - now();
            days.IsEnabled = left.Days >= 1;
            time.IsEnabled = left.Days < 1;
            if (days.IsEnabled)
                days.ShowNumber(
                    left.Days,
                    static count => string.Format(FormFor(count, Manager.GetUIText("DAYS_LEFT")), count)
                );
            else
                time.Text = TimeManager.GetTimeString((int)left.TotalSeconds);
            if (left < TimeSpan.Zero)
                yield break;
            yield return second.FromNow();
        }
    }

    /// <summary>Of a text such as "{0} day|{0} days", what goes with that number.</summary>
    static string FormFor(long count, string text)
    {
        var forms = text.Split('|');
        return count == 1 ? forms[0] : forms[^1];
    }
}
