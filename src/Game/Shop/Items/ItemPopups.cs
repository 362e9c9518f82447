namespace Zemvora2;

/// <summary>What the popups about one item have in common.</summary>
static class ItemPopups
{
    public const string ItemIdKey = "p1";

    /// <summary>The sub id among a popup's parameters. A popup that lacks it is closed.</summary>
    public static int? ItemIdOrClose(KzmPopup popup, Hashtable param)
    {
        if (param[ItemIdKey] is { } given)
            return Convert.ToInt32(given);
        CloseWithError(popup, $"[{popup.GetType().Name}.PrevOpen] Do not found parameter. \"PARAM_KEY_ITEM_ID\"");
        return null;
    }

    public static void CloseWithError(KzmPopup popup, string error)
    {
        KzmDebug.LogError(error);
        popup.Close();
    }

    public static string NameOf(int subId) => ItemIdsData.NameKey((int)EItemType.ITEM, subId).Locale();

    public static string DescriptionOf(int subId) => ItemIdsData.DescKey((int)EItemType.ITEM, subId).Locale();

    public static Sprite PictureOf(int subId) => Assets.FindSprite($"item_3_{subId}") ?? Assets.Sprite("item_3_99");

    /// <summary>Among the frames of one grade: 0 on the island, 1 in space.</summary>
    public static int WorldFrame => GeneralDataManager.IsISLAND() ? 0 : 1;
}
