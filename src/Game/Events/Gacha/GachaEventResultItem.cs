namespace Zemvora2;

/// <summary>A prize and its winners. It grows with their tags.</summary>
public sealed partial class GachaEventResultItem : KzmUI
{
    const float LeastHeight = 108,
        GridMargin = 20;

    public void SetData(int total, string[] names, int rareness, ItemIdsData item)
    {
        GachaRareness.Show(rareness, ABC_abcBox, ABC_abcCap);
        _rewardCell.SetItem(item);
        for (var copy = 0; copy < total; copy++)
        {
            var tag = Layout.Create<GachaEventReslutItemNameTag>(RT_NameArea.Owner);
            tag.SetNickName(names.ElementAtOrDefault(copy) ?? "-");
        }
    }

    /// <summary>Takes the height that the tags need, and tells whether that is a new one.</summary>
    public bool CheckSizeDirty()
    {
        var wanted = Math.Max(LeastHeight, HLG_gridLayoutGroup.ContentSize.Y + GridMargin);
        if (RT_bg.Height == wanted)
            return false;
        RT_bg.Height = wanted;
        return true;
    }

    public float GetNextPositionY() => RT_bg.Anchored.Y - RT_bg.Height;

    public void SetPositionY(float y) => RT_bg.Anchored = RT_bg.Anchored with { Y = y };

    public void VisibleUnderline(bool isVisible) => IMG_abLine.SetActive(isVisible);
}
