using KZMFramework;
using Zemvora2;
using static KZMGameEventMachine.CandyInfo;

namespace KZMGameEventMachine;

// How batches are drawn, upgraded, scored and written for the server.
public sealed partial class GameEventMachine_CANDY_FACTORY
{
    /// <summary>The server keeps a tenth of the scores that the player sees.</summary>
    public const int ScoreUnit = 10;

    const int LeastMatch = 3;

    /// <summary>A table with fewer than three colours has no batch without a match.</summary>
    const int MostDraws = 200;

    static readonly EColor[] _colors = [EColor.RED, EColor.BLUE, EColor.YELLOW, EColor.GREEN];

    readonly SortedDictionary<int, CandyMatchProb> _matchProbs = [];

    // --- drawing -------------------------------------------------------------

    /// <summary>Of a count that is named twice, the later weight holds.</summary>
    void SetCandyMatchProb()
    {
        _matchProbs.Clear();
        foreach (var pair in CandyFactoryEvent?.candy_match_prob.Split(',') ?? [])
        {
            if (pair.Split(':') is [var count, var weight])
                _matchProbs[count.ToInt()] = new(count.ToInt(), weight.ToInt());
        }
    }

    public CandyMadeInfo MakeRandomCandyInfo()
    {
        var count = GetMatchCount();
        var candies = count == 0 ? MakeCandyInfoFor0Match() : MakeCandyInfoForNMatch(count);
        return new() { candyInfoList = candies, upgradedInfo = FindMatchedColorAndCount(candies) };
    }

    int GetMatchCount() => WeightedPick.From(_matchProbs.Values, static entry => entry.prob)?.matchCount ?? 0;

    static List<CandyInfo> MakeCandyInfoFor0Match()
    {
        for (var draw = 1; ; draw++)
        {
            var candies = Draw(CandyMadeInfo.CandyCount, EColor.NONE);
            if (draw == MostDraws || FindMatchedColorAndCount(candies).upgradedColor == EColor.NONE)
                return candies;
        }
    }

    static List<CandyInfo> MakeCandyInfoForNMatch(int count)
    {
        var color = GetExceptedRandomColor(EColor.NONE);
        var candies = Draw(count, color);
        while (candies.Count < CandyMadeInfo.CandyCount)
            candies.Add(GetRandomSingleCandyInfo(GetExceptedRandomColor(color)));
        candies.Shuffle();
        return candies;
    }

    static List<CandyInfo> Draw(int count, EColor color) =>
        [.. Enumerable.Repeat(color, Math.Max(0, count)).Select(GetRandomSingleCandyInfo)];

    static CandyInfo GetRandomSingleCandyInfo(EColor color)
    {
        var candy = new CandyInfo();
        candy.SetData(color);
        return candy;
    }

    static EColor GetExceptedRandomColor(EColor excepted)
    {
        var candidates = Array.FindAll(_colors, color => color != excepted);
        var drawn = WeightedPick.From(candidates, static color => RowsOf(color).Sum(static row => row.chance));
        return drawn == EColor.NONE ? RandomHelper.Range(candidates) : drawn;
    }

    // --- upgrading -----------------------------------------------------------

    public static CandyUpgradedInfo FindMatchedColorAndCount(List<CandyInfo> candies)
    {
        var most = Enumerable
            .Range(0, candies.Count)
            .GroupBy(position => candies[position].color)
            .OrderBy(static positions => positions.Count())
            .LastOrDefault();
        return most is null || most.Count() < LeastMatch
            ? new()
            : new() { upgradedColor = most.Key, upgradedIndexList = [.. most] };
    }

    public static int GetBonusGradeByMatchedCount(CandyMadeInfo batch) =>
        batch.upgradedInfo.upgradedIndexList.Count switch
        {
            3 => 1,
            4 => 2,
            5 => 3,
            _ => 0,
        };

    /// <summary>Raises the candies of the matched colour, and tells whether there were any. ignoreUpgraded: also those raised before.</summary>
    public static bool UpgradeCandyInfo(CandyMadeInfo batch, bool ignoreUpgraded)
    {
        var due = batch.candyInfoList.FindAll(candy =>
            candy.color == batch.upgradedInfo.upgradedColor && (ignoreUpgraded || !candy.isUpgraded)
        );
        foreach (var candy in due)
            candy.Upgrade(GetBonusGradeByMatchedCount(batch));
        return due.Count > 0;
    }

    // --- texts and scores ----------------------------------------------------

    public static string GetCandyString(List<int>? ids) => string.Join(',', ids ?? []);

    /// <summary>The form in which a batch waits on the server. Empty unless it has five known candies.</summary>
    public static string GetCandyOriginString(CandyMadeInfo? batch) =>
        Encode(batch, static candy => GetStaticCandyByColorAndGrade(candy.color, candy.originGrade)?.id);

    /// <summary>The form in which a batch goes into the box. Empty unless it has five known candies.</summary>
    public static string GetCandyUpgradedString(CandyMadeInfo? batch) =>
        Encode(batch, static candy => candy.staticData?.id);

    static string Encode(CandyMadeInfo? batch, Func<CandyInfo, int?> idOf)
    {
        if (batch?.candyInfoList is not { Count: CandyMadeInfo.CandyCount } candies)
            return "";
        var ids = candies.Select(idOf).OfType<int>().ToList();
        return ids.Count == candies.Count ? GetCandyString(ids) : "";
    }

    public static bool TryGetCandyIdsOrAlert(CandyMadeInfo? batch, out string ids)
    {
        ids = GetCandyOriginString(batch);
        if (ids == "")
            CandyFactoryPrompts.Alert("POPUP_CANDY_FACTORY_MAKE_ERROR");
        return ids != "";
    }

    /// <summary>None for an empty text. What is no number reads as 0, which no candy has.</summary>
    public static List<int>? GetCandyIdList(string? text) =>
        text.IsNullOrEmpty() ? null : [.. text.Split(',').Select(static id => id.ToInt())];

    public static int GetCandyScoreSum(string? ids) =>
        GetCandyIdList(ids)?.Sum(static id => Statics.Instance.candy_factory_candy.GetValueOrDefault(id)?.score ?? 0)
        ?? 0;

    public static int GetCandyScoreSum(CandyMadeInfo batch) =>
        batch.candyInfoList.Sum(static candy => candy.staticData?.score ?? 0);

    public static int GetScoreForServer(int score) => score / ScoreUnit;
}
