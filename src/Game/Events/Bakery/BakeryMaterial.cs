namespace Zemvora2;

/// <summary>One of the five materials with a count.</summary>
public sealed partial class BakeryMaterial : KzmUI
{
    /// <summary>The sub id that it has as an event good.</summary>
    [Word("good")]
    public int Good { get; set; }

    /// <summary>Shows those of the slots that are among the items, each with its sum.</summary>
    public static void Show(List<BakeryMaterial> slots, ItemIdsData[] items)
    {
        foreach (var slot in slots)
        {
            var own = Array.FindAll(items, item => item.item_subId == slot.Good);
            slot.SetActive(own.Length > 0);
            slot.AIMG_Icon.SetSprite($"item_15_{slot.Good}");
            slot.TXT_Count.Text = $"{own.Sum(item => item.item_count)}";
        }
    }
}
