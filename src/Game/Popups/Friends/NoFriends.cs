namespace Zemvora2;

/// <summary>Stands in the place of an empty list of friends. A guest learns from it where friends come from.</summary>
public sealed partial class NoFriends : KzmUI
{
    public void ShowIf(bool isEmpty)
    {
        Object.SetActive(isEmpty);
        TXT_reason.Text = Sns.Instance is { isGuest: true }
            ? "FRIENDS_NONE_AS_GUEST".Locale()
            : "FRIENDS_NONE".Locale();
    }
}
