using System.Text.RegularExpressions;
using KZMFramework;
using KzmPopupManager;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;
using Zemvora2.WorldMap.TopUI;
using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2.Play.Days;

/// <summary>Looks over the player's shoulder for what must never be seen.</summary>
sealed partial class Watch
{
    /// <summary>Balances count up, and a heart comes back on either side within a second.</summary>
    const double SecondsToAgree = 3;

    /// <summary>Errors that tell, however much later, of something that a failed request has not brought.</summary>
    static readonly string[] _lateReports =
    [
        "Invalid GameEvent.",
        "하트요청 실패!",
        "Do not found fish.", // the lures went with an earlier cast, whose answer was lost
    ];

    /// <summary>Logged for what rightly comes to nothing.</summary>
    static readonly string[] _rightlyRefused =
    [
        "Is Not Contest Period", // at the pond after its end
        "메시지보내기 실패!", // for a friend who takes no message
        "error detected after ShowRewardVideo", // the row of the advert has gone while the window was minimised
        "[GameEventMachine_RUNNING_END] Invalid Rank", // others have overtaken the runner during the stage
    ];

    readonly Computer _computer;
    readonly Journal _journal;

    public Watch(Computer computer, Journal journal)
    {
        (_computer, _journal) = (computer, journal);
        Log.Written += OnLog;
        App.FrameStarting += NotePopup;
        App.FrameStarting += computer.Wire.Fares.Look;
    }

    public void Look()
    {
        foreach (var shown in Screen.Shown())
        {
            if (shown is KzmPopup)
                _journal.Met(shown.GetType().Name);
            else if (shown is Label label && IsUnfinished(label.Text))
                _journal.Fail($"{PlaceOf(label)} shows an unfinished text:", label.Text);
            else if (PictureOf(shown) is { Page: null } picture)
                _journal.Fail($"{PlaceOf(shown)} shows a stand-in for {picture.Name}");
        }
    }

    static bool IsUnfinished(string text) =>
        UnfinishedText().IsMatch(text) || text.All(char.IsAsciiLetterUpper) && text.Locale() != text;

    static Sprite? PictureOf(Behaviour shown) =>
        shown switch
        {
            Image image => image.Sprite,
            SpriteView view => view.Sprite,
            MeshView mesh => mesh.Sprite,
            // Without a window a figure has no parts; with one, the picture of its name would serve.
            Figure { Source: not "", Data: null } figure => Assets.Sprite(figure.Source),
            _ => null,
        };

    /// <summary>Says nothing unless the map is at rest and the server has heard all that the game has to tell.</summary>
    public void CompareBalances()
    {
        if (!IsSettled())
            return;
        _computer.Wire.Fares.Check();
        if (Differences() == "")
            return;
        App.RunUntil(static () => false, SecondsToAgree / 2);
        var late = IsSettled() ? Differences() : "";
        App.RunUntil(static () => false, SecondsToAgree / 2);
        if (late != "" && IsSettled() && Differences() is { Length: > 0 } differences)
            _journal.Fail("the screen and the server disagree:", differences);
    }

    bool IsSettled() =>
        Screen.Scene == ESceneType.WorldMapScene
        && Autopilot.IsMapAtRest
        && !Screen.IsWaitingForServer
        && _computer.Wire.IsSound
        && WaitingResults.Load().Count == 0
        && InGameSyncHelper.Instance.LoadActiveItemInfo() is not { Count: > 0 };

    string Differences()
    {
        var bar = SceneManager.FindFirst<WorldMapTopUI>()!;
        List<(string What, string Shown, string Kept)> balances = [];
        _computer.Visit(player =>
        {
            balances.Add(("rubies", bar._cash.TXT_amount.Text, player.Cash.ToCommaString()));
            balances.Add(("coins", bar._coin.TXT_amount.Text, player.Coin.ToCommaString()));
            balances.Add(("stars", $"{Me.Instance.StarCount}", $"{player.CountStars()}"));
            balances.AddRange(StarsOnMap(player));
            if (HeartView.State == HeartView.EHeartState.NORMAL)
                balances.Add(("hearts", bar._heart.TXT_amount.Text, $"{player.Heart}"));
            foreach (var (id, item) in player.Items.Where(static held => held.Value.ExpireAt == 0))
                balances.Add(($"item {id}", $"{ServerModel.Instance.GetItem(id)?.count ?? 0}", $"{item.Count}"));
        });
        var wrong = balances.Where(static balance => balance.Shown != balance.Kept);
        return string.Join(", ", wrong.Select(static balance => $"{balance.What} {balance.Shown} for {balance.Kept}"));
    }

    static IEnumerable<(string What, string Shown, string Kept)> StarsOnMap(GameServer.Player player)
    {
        var kept = player.Seasons[(int)WorldMapSceneMain.WorldType].Stages;
        foreach (var view in Screen.Shown().OfType<WorldMapStageView>())
            if (view.IMG_star is { IsActiveAndEnabled: true, Sprite.Name: var shown })
                yield return (
                    $"stage {view.StageId}",
                    shown,
                    $"map_stars_{kept.GetValueOrDefault(view.StageId)?.Stars ?? 0}"
                );
    }

    void NotePopup()
    {
        if (Autopilot.TopPopup is { } popup)
            _journal.Met(popup.GetType().Name);
    }

    void OnLog(LogLevel level, string text, string place)
    {
        _journal.Trace($"{level}: {text}");
        if (Array.Exists(_rightlyRefused, text.Contains))
            return;
        if (level is LogLevel.Exception or LogLevel.Assert || level is LogLevel.Error && !ComesOfFailure(text))
            _journal.Fail(text, Game.PlaceIn(place));
    }

    bool ComesOfFailure(string error) =>
        _computer.Wire.HasJustFailed
        || _computer.Wire.HasFailedSinceStart && Array.Exists(_lateReports, error.Contains);

    static string PlaceOf(Behaviour shown) =>
        $"{shown.GetInParents<IKzmClickEventable>()?.GetType().Name}.{shown.Object.Name}";

    /// <summary>A key of the texts, or a blank that nobody has filled.</summary>
    [GeneratedRegex(@"\b[A-Z][A-Z0-9]*(_[A-Z0-9]+)+\b|\{\d")]
    private static partial Regex UnfinishedText();
}
