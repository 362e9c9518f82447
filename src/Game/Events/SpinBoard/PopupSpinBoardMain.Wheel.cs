/*
 * Carries one spin through as a coroutine: ask the server, keep the prizes locally, turn the face
 * to the first prize, show the result and draw the resting wheel again. TrySpin sets _isPlay
 * before it starts PlayRoullet, and only SetDisplay clears it, so both the failed and the finished
 * path end there. The prizes are read from the server model's reward list once the request has
 * succeeded. While _applyScale is set, OnLateFrame pins the face to a bone of the animated frame.
 */
using static KZMGameEventMachine.GameEventMachine_SPIN;

namespace Zemvora2;

// A spin, from the request to the prize.
public sealed partial class PopupSpinBoardMain
{
    const float _spinDuration = 2.75f;
    const float StopLeadSeconds = 0.4f;
    const float RestSeconds = 2;
    const float AnnounceDoubleSeconds = 1.8f;
    const int spinCount = 4;
    const int round = 360;
    const float UnknownPrizeAngle = -1;

    /// <summary>Where each prize sits on the face, clockwise from the top, by item type and sub id.</summary>
    static readonly Dictionary<string, float> angles = new()
    {
        ["3_6"] = 0,
        ["5_0"] = 45,
        ["1_0"] = 90,
        ["3_1"] = 135,
        ["3_2"] = 180,
        ["3_3"] = 225,
        ["3_7"] = 270,
        ["3_4"] = 315,
    };

    /// <summary>
    /// Looked up in PrevOpen; while it is null the face simply isn't moved.
    /// </summary>
    FigureSlot? _spin_bone;
    /// <summary>
    /// The face's own scale from the layout. The bone's scale is multiplied by it, so a bone at
    /// scale 1 leaves the face at its normal size.
    /// </summary>
    Vector2 _faceScale;

    /// <summary>The face follows the frame as that swells and shakes.</summary>
    bool _applyScale;

    static List<ServerDatas.Reward> Prizes => ServerModel.Instance.reward_list;

    protected override void OnLateFrame()
    {
        if (!_applyScale || _spin_bone is null)
            return;
        IMG_spin_inner.Object.Rect!.Anchored = GetBoneWorldPosition(_spin_bone);
        IMG_spin_inner.Object.Scale = GetBoneWarldScale(_spin_bone) * _faceScale;
    }

    /// <summary>Within the wheel's figure, whose root is the bone's parent.</summary>
    static Vector2 GetBoneWorldPosition(FigureSlot bone) => bone.Object.Position2;

    static Vector2 GetBoneWarldScale(FigureSlot bone) => bone.Object.Scale;

    /// <summary>
    /// Only the first item of a prize counts, both for the angle and for the kept text.
    /// </summary>
    static ItemIdsData ItemOf(ServerDatas.Reward prize) => ItemIdsData.ParseItemIDs(prize.item_ids)[0];

    static string KeyOf(ItemIdsData item) => $"{item.item_type}_{item.item_subId}";

    IEnumerator PlayRoullet(GameEventMachine_SPIN machine)
    {
        // Asked before the request, because the answer may bring a new spin count: with 4 spins
        // made this one is double, with 5 it would no longer look so.
        var isDouble = CheckDoubleChance();
        var drawn = new Reply();
        machine.CallServerMethodPlaySpin(drawn.Take);
        yield return drawn;
        // Nothing has been kept or animated yet, so after the alert it is enough to redraw and
        // free the buttons.
        if (!drawn.IsSuccess)
        {
            yield return SimplePopup.AlertUntilClosed<SystemPopupManager>(
                "GAMEEVENT_SPIN_ERROR_TITLE".Locale(),
                "GAMEEVENT_SPIN_ERROR_MESSAGE".Locale()
            );
            SetDisplay();
            yield break;
        }

        SaveCacheRewardInfo();
        TXT_coin.Text = $"{LuckyCoins}";
        _applyScale = true;
        SSP_spin_main.PlayAnimation(isDouble ? "double_spin" : "normal_spin", loop: true);
        SSP_uve.PlayAnimation(isDouble ? "uve_double_spin" : "uve_normal_spin", loop: true);
        SetBacklight(isDouble ? "double_spin_backlight" : null);
        yield return Spin();

        SSP_spin_main.PlayAnimation(isDouble ? "double_spin_stop" : "normal_spin_stop", loop: false);
        SSP_uve.PlayAnimation("uve_idle", loop: true);
        SetBacklight(isDouble ? "double_spin_stop_backlight" : null, loop: false);
        yield return Wait.Seconds(RestSeconds);

        _applyScale = false;
        yield return ShowResult();
        yield return CheckDoubleAndSetDisplay();
    }

    /// <summary>Ends while the face still creeps to its prize.</summary>
    IEnumerator Spin()
    {
        // An empty reward list gives an empty key, which has no angle and falls back to
        // UnknownPrizeAngle.
        var key = Prizes is [var first, ..] ? KeyOf(ItemOf(first)) : "";
        var face = IMG_spin_inner.Object;
        // Brings the angle left by the last spin into 0 to 359. The remainder keeps its sign in
        // C#, hence the added round: -1305 gives -225, then 135.
        var from = (face.Rotation % round + round) % round;
        // Four turns are taken off, so the angle always falls, by at least 1125 degrees. For "3_1"
        // the end is 135 - 1440 = -1305, which looks the same as 135.
        var to = angles.GetValueOrDefault(key, UnknownPrizeAngle) - spinCount * round;
        Tween.Run(face, _spinDuration, part => face.Rotation = float.Lerp(from, to, part)).Ease(Eases.OutQuad);
        // Waits 2.35 of the 2.75 seconds; the tween runs on beneath the stop animation.
        yield return Wait.Seconds(_spinDuration - StopLeadSeconds);
    }

    /// <summary>Should the program end during the spin, the map shows the prizes at the next arrival.</summary>
    static void SaveCacheRewardInfo()
    {
        foreach (var (position, prize) in Prizes.Index())
        {
            // The list can hold rewards with other reasons; those aren't kept.
            if (prize.reason is not (RewardReason.GAMEEVENT_SPIN_BOARD or RewardReason.GAMEEVENT_SPIN_BOARD_DOUBLE))
                continue;
            var item = ItemOf(prize);
            Current?.SetRewardCache(position, $"{item.name}:{item.item_count}:{KeyOf(item)}");
        }
    }

    static IWait ShowResult()
    {
        // Must come before the popup opens: with the cache empty it takes the prizes from the
        // reward list, and the map won't show them a second time.
        Current?.ClearRewardCache();
        return PopupManager.Instance.ShowUntilClosed<PopupSpinBoardReward>();
    }

    IEnumerator CheckDoubleAndSetDisplay()
    {
        // This now asks about the next spin, by the count as it stands after the one just shown.
        if (CheckDoubleChance())
        {
            _applyScale = true;
            SSP_uve.PlayAnimation("uve_arrow_change", loop: false);
            SSP_spin_main.PlayAnimation("arrow_change", loop: false);
            SetBacklight("arrow_change_backlight");
            yield return Wait.Seconds(AnnounceDoubleSeconds);
        }
        SetDisplay();
    }
}
