/*
 * Joins the static recipes with the player's baking history from the event machine. ResetListView
 * rebuilds that list first, then sets the cell count and refreshes, so that ResetCell reads from
 * the new list.
 */
namespace Zemvora2;

/// <summary>A line of the recipe book: how often a recipe was baked, and what that has scored.</summary>
public sealed record CookCollectData(int CookId = -1, string Name = "", int CollectCount = 0, int CumulativeScore = 0);

/// <summary>All recipes, the one that has scored most first.</summary>
[Control("BakeryEvent_CollectListView", With = "Scroll")]
public sealed class BakeryEvent_CollectListView : KZMVerticalTableView<BakeryEvent_CollectListItemView>
{
    List<CookCollectData> _cookDatas = [];

    public void ResetListView()
    {
        RefreshCookDatas();
        SetTotalCellCount(_cookDatas.Count);
        Refresh();
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref BakeryEvent_CollectListItemView cell) =>
        cell.SetView(
            _cookDatas.ElementAtOrDefault(lineIndex * CellsInLine + cellIndexInLine) ?? _cookDatas.FirstOrDefault()
        );

    void RefreshCookDatas()
    {
        // Emptied first, so that the early returns below leave an empty book and not the old
        // lines.
        _cookDatas = [];
        var recipes = Statics.Instance.bakery_cook_data.Values;
        if (!recipes.Any())
        {
            Warn("이벤트 스태틱(bakery_cook_data) 정보를 찾을 수 없습니다.");
            return;
        }
        if (GameEventMachine_BAKERY.Current is not { } machine)
        {
            Warn("이벤트 머신을 찾을 수 없습니다.");
            return;
        }

        // A recipe without history gets an empty one and is still listed. Equal scores keep the
        // order of the table, as the sort is stable.
        _cookDatas =
        [
            .. from recipe in recipes
            let history = machine.GetCookHistory(recipe.id) ?? new()
            orderby history.score.ToInt() descending
            select new CookCollectData(recipe.id, recipe.Name, history.count.ToInt(), history.score.ToInt()),
        ];
    }

    static void Warn(string text) => Log.Warning($"[BakeryEvent_CollectListView.RefreshCookDatas] {text}");
}
