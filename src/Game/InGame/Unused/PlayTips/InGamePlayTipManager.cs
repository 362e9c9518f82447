/*
 * Walks through the event list of one stage, using it up from the front. HasGameTipData must load
 * the list and SetManager must supply the view before AddEvent can show anything; without a list
 * events are dropped, without a view they are used up unseen.
 */
using static Zemvora2.GamePlayTip;
using static Zemvora2.GamePlayTip.ETipEvent;

namespace Zemvora2;

/// <summary>Plays the tips of the current stage as their events are reported, each once and in their order. No stage reports any.</summary>
public sealed class InGamePlayTipManager
{
    InGamePlayTip? _parent;
    GamePlayTipData? _data;

    public static InGamePlayTipManager Instance => SingletonController.Get<InGamePlayTipManager>();

    public void SetManager(InGamePlayTip view) => _parent = view;

    /// <summary>Takes up the tips of the selected stage; false when it has none.</summary>
    public bool HasGameTipData()
    {
        var world = GeneralDataManager.IsISLAND() ? "S1" : "S2";
        // AddEvent removes entries, so it works on a clone and the shared row stays whole for the
        // next try.
        _data = GamePlayTip.Instance.Find($"{world}_{StageDataManager.it.GetStageIndex()}")?.Clone();
        if (_data is null)
            Clear(hide: false);
        return _data is not null;
    }

    public void Clear(bool hide)
    {
        if (hide)
            HideGameTip();
        // Outside the map tool the view is let go too, so SetManager has to be called again after
        // a Clear.
        if (SceneManager.Current.Name != nameof(GeneralDataManager.ESceneName.MapTool))
            _parent = null;
        _data = null;
    }

    public void AddEvent(ETipEvent tipEvent, int cell)
    {
        if (_data is null)
            return;
        // With the events 1, 2, 3 a report of 3 finds place 2 and is ignored; a report of 1 finds
        // place 0, is removed and leaves 2 as the next. An unlisted event gives -1 and a warning.
        var place = _data.events.IndexOf((int)tipEvent);
        if (place < 0)
            Log.Warning($"스테이지 정의 되지 않은 게임팁 이벤트 Add 요청 : {tipEvent}");
        if (place != 0)
            return;
        _data.events.RemoveAt(0);
        // A stage without twinkles gives null here, which counts as an arrow.
        var arrow = _data.twinkles?.Contains((int)tipEvent) != true;
        switch (tipEvent)
        {
            case E_S_GAME_START or E_S_GAME_START_FIX_POS:
                ShowGameTip(_data.index, tipEvent, arrow);
                break;
            case E_H_INTERACTION or E_H_EXPLODE_BLOCK or E_H_USE_POWER:
            case E_H_CHARACTER_ATTACK or E_H_HIT_BY_SPRING or E_H_CHARACTER_AT_GOAL:
                HideGameTip();
                break;
            case E_S_CREATE_BLOCK_SLIDING:
                // Adding one row's width points at the cell with the same column in the next row.
                ShowGameTip(cell + EConfig.Screen.HORIZONTAL, tipEvent, arrow: true);
                break;
            case E_S_ACTIVATE_BLOCK:
                HideGameTip();
                ShowGameTip(cell, tipEvent, arrow: true);
                break;
            case var _ when Enum.IsDefined(tipEvent):
                ShowGameTip(cell, tipEvent, arrow);
                break;
        }
    }

    public void ShowGameTip(int cell, ETipEvent tipEvent, bool arrow) =>
        _parent?.ShowSpeechBubble(cell, tipEvent, arrow);

    public void HideGameTip() => _parent?.HideSpeechBubble();
}
