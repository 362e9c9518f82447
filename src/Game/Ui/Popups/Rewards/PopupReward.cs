namespace Zemvora2;

/// <summary>Shows what the player has just received.</summary>
public sealed partial class PopupReward : KzmPopup
{
    /// <summary>Room above and below the cells.</summary>
    const float Edge = 40;

    public void SetInfo(ItemIdsData[] inRewardData)
    {
        CreateItems(inRewardData);
        TXT_txtContent.Text = "POPUP_REWARD_GET_ITEMS".Locale(Sentence(inRewardData));
    }

    /// <summary>"Coin 500, Heart 3".</summary>
    public static string Sentence(IEnumerable<ItemIdsData> items) =>
        string.Join(", ", items.Select(static item => $"{item.name} {item.item_count}{"ITEM_COUNT_POSTFIX".Locale()}"));

    /// <summary>One large cell in a shine, or rows of smaller ones in the middle.</summary>
    public int CreateItems(ItemIdsData[] inItemIdsData)
    {
        var count = inItemIdsData.Length;
        if (count == 0) return 0;
        DB_Effect.SetActive(count == 1);
        if (count == 1) DB_Effect.GotoAndPlay("play");
        var columns = count > 4 ? 3 : 2;
        var (size, scale) = count switch { 1 => (110, 1), 2 => (100, 0.7f), _ => (90, 0.6f) };
        var lastRow = (count - 1) / columns;
        RT_items.Height = Math.Max(RT_items.Height, (lastRow + 1) * size * OBJ_itemPivot.Scale.Y + Edge);
        for (var i = 0; i < count; i++)
        {
            var (row, column) = (i / columns, i % columns);
            var others = row < lastRow ? columns - 1 : (count - 1) % columns;
            var cell = Layout.Create<CommonRewardCell>(OBJ_itemPivot);
            cell.Object.SetScale(scale);
            cell.Object.Position2 = new(size * (column - others / 2f), size * (row - lastRow / 2f));
            cell.SetItem(inItemIdsData[i]);
        }
        return count;
    }

    public override void OnButtonEvent(Button button) => Close();
}
