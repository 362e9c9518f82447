using KZMFramework;
using ServerStatics;

namespace Zemvora2;

// The reel turns from left to right: the cell that leaves comes in again at the left with the next prize.
public sealed partial class PopupRoulette
{
    const float SLOT_AREA_HALF_WIDTH = 250,
        SLOT_WIDTH = 148,
        ROLLING_DECELERATION_SEC = 2,
        ROLLING_SPEED = 40;

    /// <summary>So long into the stop, the ten rewards of a ten-roll begin to fly.</summary>
    const float TenRewardsAfterSeconds = 1.1f;

    List<ItemIdsData> _rouletteRewards = [];
    int _rewardIndex;
    float _rollSpeed;

    /// <summary>The row of the cell that came in last; -1 before the first.</summary>
    int EnteredRow => _rewardIndex == 0 ? -1 : (_rewardIndex - 1) % _rouletteRewards.Count;

    void FillReel()
    {
        IMG_slotMask.Object.GetOrAdd<Mask>();
        _rouletteRewards =
        [
            .. Statics
                .Instance.roulette_reward.Values.Where(row => row.event_id == _eventId)
                .Select(static row => ItemIdsData.ParseItemIDs(row.item_ids)[0]),
        ];
        if (_rouletteRewards.Count == 0)
            return;
        for (var i = 0; i < _rouletteSlots.Count; i++)
            _rouletteSlots[i].SetItem(_rouletteRewards[i % _rouletteRewards.Count]);
    }

    /// <summary>A draw that the reel doesn't carry ends on the first row, without the halo.</summary>
    IEnumerator Co_Turn(ItemIdsData[] rewards)
    {
        var drawn = rewards is [var first, ..] ? first.GetItemIds() : null;
        var row = _rouletteRewards.FindIndex(prize => prize.GetItemIds() == drawn);
        _rollSpeed = ROLLING_SPEED;
        SDB_Host.PlayAnimation("watch");
        DB_slotCover.GotoAndPlay("roll");
        yield return StopRolling(Math.Max(row, 0), rewards);
        DB_slotCover.GotoAndPlay("idle");
        SDB_Host.PlayAnimation(row < 0 ? "idle" : "cheer");
        if (row >= 0)
            SetHaloVisible(true);
    }

    void RollBasicSpin()
    {
        foreach (var cell in _rouletteSlots)
            cell.Object.Position2 += new Vector2(_rollSpeed, 0);
        var last = _rouletteSlots[^1];
        if (last.Object.Position2.X <= SLOT_AREA_HALF_WIDTH)
            return;
        last.SetItem(_rouletteRewards[_rewardIndex++ % _rouletteRewards.Count]);
        last.Object.Position2 = last.Object.Position2 with { X = _rouletteSlots[0].Object.Position2.X - SLOT_WIDTH };
        _rouletteSlots.Remove(last);
        _rouletteSlots.Insert(0, last);
    }

    IEnumerator StopRolling(int targetRow, ItemIdsData[] rewards)
    {
        SoundManager.Instance.Play("stop_roulette", ESoundGroup.SFX_UI);
        while (EnteredRow != targetRow)
        {
            RollBasicSpin();
            yield return null;
        }

        // The row comes in again after one round of all rows, and that cell ends in the middle.
        var distance = (_rouletteRewards.Count + 1) * SLOT_WIDTH - _rouletteSlots[1].Object.Position2.X;
        var areTenWaiting = rewards.Length == TEN_CNT;
        float elapsed = 0,
            travelled = 0;
        while (elapsed <= ROLLING_DECELERATION_SEC)
        {
            if (areTenWaiting && elapsed > TenRewardsAfterSeconds)
            {
                areTenWaiting = false;
                _rouletteRewardContainer.Play(rewards);
            }
            elapsed += Time.Delta;
            var position = distance * Eases.OutCubic(Math.Min(elapsed / ROLLING_DECELERATION_SEC, 1));
            _rollSpeed = position - travelled;
            travelled = position;
            RollBasicSpin();
            yield return null;
        }
        _rollSpeed = 0;
    }

    void SetHaloVisible(bool isVisible)
    {
        SoundManager.Instance.Play("roulette_reward", ESoundGroup.SFX_UI);
        DB_backlightEffect.SetActive(isVisible);
        if (isVisible)
            DB_backlightEffect.GotoAndPlay("play");
    }
}
