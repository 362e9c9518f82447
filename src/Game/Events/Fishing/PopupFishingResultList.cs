/*
 * Lays out the catches of many casts as rows of icons under one total weight. PrevOpen reads the
 * list from _param, sorts it, passes the ids to ShowIcons and starts Co_FitContent, which fits the
 * content's height to the table. With fewer than two catches, or no list, the layout is left
 * untouched.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>Shows the haul of several casts, the best first, and what it weighs.</summary>
public sealed partial class PopupFishingResultList : KzmPopup
{
    public const string PARAM_KEY_FISH_DATAS = "pfrl_fds";

    const int EmptyHookId = 8,
        RoomAroundTable = 270;

    /// <summary>The icons in each row, by the number of catches.</summary>
    static readonly int[][] _placements =
    [
        [],
        [],
        [2],
        [3],
        [2, 2],
        [3, 2],
        [3, 3],
        [3, 3, 1],
        [3, 3, 2],
        [3, 3, 3],
        [2, 3, 3, 2],
    ];

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupFishingResultList>(
            param: KZMCommon.Hash(
                PARAM_KEY_FISH_DATAS,
                Enumerable.Range(0, 10).Select(cast => new PopupFishingEventResultData(cast % 9 + 1, 12, 0)).ToList()
            )
        );

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        if (_param[PARAM_KEY_FISH_DATAS] is not List<PopupFishingEventResultData> { Count: >= 2 } given)
            return;
        // Grades are read afresh from the fish table, with 0 for unknown ids, so those passed in
        // do not affect the order. Within a grade the higher id comes first.
        var catches = given
            .Select(one => one with { Grade = Statics.Instance.fish_data.GetValueOrDefault(one.FishId)?.grade ?? 0 })
            .OrderByDescending(one => one.Grade)
            .ThenByDescending(one => one.FishId)
            .ToList();
        // Other grades still get an icon but add nothing to the weight.
        var fish = catches.Where(one => (EFishGrade)one.Grade is EFishGrade.SmallFish or EFishGrade.BigFish);
        TXT_Weight.Text = $"{fish.Sum(one => one.Weight).ToCommaString()}kg";
        ShowIcons(new(catches.Select(one => one.FishId)));
        Run(Co_FitContent());
    }

    void ShowIcons(Queue<int> fishIds)
    {
        // The numbers in a placement must add up to its index, or Dequeue would run dry or leave
        // fish out. Five catches give [3, 2]: three icons, then two, and the other rows hidden.
        // More than ten use the last placement, which draws the first ten.
        var counts = _placements[Math.Min(fishIds.Count, _placements.Length - 1)];
        foreach (var (line, row) in CLS_Record_LIST.Index())
        {
            var count = counts.ElementAtOrDefault(line);
            row.OBJ_self.SetActive(count > 0);
            foreach (var (place, icon) in row.ABC_Icon_LIST.Index())
            {
                icon.SetActive(place < count);
                if (place >= count)
                    continue;
                var id = fishIds.Dequeue();
                icon.GotoAndStop(id == EmptyHookId ? icon.abcSprites.Length - 1 : id - 1);
            }
        }
    }

    IEnumerator Co_FitContent()
    {
        // ShowIcons has just changed which rows are visible, so the table's height is read only
        // after two waits, to let the layout catch up.
        yield return null;
        yield return null;
        RT_Content.Size = RT_Content.Size with { Y = RT_ResultTable.Size.Y + RoomAroundTable };
    }
}
