/*
 * Plays the casts, single or many at once, from the button press to the result popup. TryFishing
 * and TryFishingNTimes check fish, lures and contest time, then hand a coroutine to Direct, which
 * runs it with the buttons locked. Each coroutine sends its request and waits for the reply before
 * the show starts, because the animation, sound or result popup depends on the catch. Both end in
 * Co_ShowNotices, which works from the counts after the cast.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

// A cast is a little show: the swing, the wait for the bite, the strike, the leap and the result.
public sealed partial class PopupFishingEventMain
{
    const double BiteSeconds = 3.2,
        HeavyBiteSeconds = 5.8,
        StrikeSeconds = 0.4,
        LeapSeconds = 1,
        ManyBitesSeconds = 4,
        ManyStrikesSeconds = 0.75,
        LightSeconds = 1.5;

    /// <summary>By fish id; an empty hook has none.</summary>
    static readonly string[] _fishAniNames = ["", "obj3", "obj2", "obj4", "obj1", "obj5", "obj6", "obj7", "", "obj8"];

    void TryFishing(bool useRuby)
    {
        if (Machine.FishCount == 0)
            return;
        if (useRuby)
            ConfirmRubies(Machine.RubyFishingCost, "GAMEEVENT_FISHING_KING_CONFIRM_RUBY_FISHING", CastOnce);
        else if (Machine.LureCount != 0)
            CastOnce();

        // For rubies this runs only after the player's yes, so the contest time is checked here:
        // the question may have stayed open past the end.
        void CastOnce()
        {
            if (CheckContestPeriod(nameof(Co_TryFishing)))
                Direct(Co_TryFishing(useRuby));
        }
    }

    void TryFishingNTimes()
    {
        if (Machine.LureCount == 0 || Machine.FishCount == 0)
            return;
        if (Machine.FishCount == 1)
            TryFishing(useRuby: false);
        else if (CheckContestPeriod(nameof(Co_TryFishingNTimes)))
            Direct(Co_TryFishingNTimes());
    }

    IEnumerator Co_TryFishing(bool useRuby)
    {
        BTN_Ads.SetActive(false);
        // Read before the request, since the notice about the last lure compares the counts before
        // and after the cast.
        var hadLures = Machine.LureCount > 0;
        var reply = new Reply();
        var (fishId, weight) = (0, 0);
        Machine.TryFishing(
            useRuby,
            (isSuccess, ids, weights) =>
            {
                // A success with empty lists falls back to the fail id with no weight. The values
                // are set before Take, because the coroutine waits on the reply and reads them as
                // soon as it goes on.
                var hasCatch = isSuccess && ids is [_, ..] && weights is [_, ..];
                (fishId, weight) = hasCatch ? (ids![0], weights![0]) : (FishData.FailId, 0);
                reply.Take(isSuccess);
            }
        );
        yield return reply;
        if (!reply.IsSuccess || !Statics.Instance.fish_data.TryGetValue(fishId, out var fish))
        {
            Log.Error($"[PopupFishingEventMain.Co_TryFishing] Do not found fish. fishId: {fishId}");
            yield return AlertFailedCast();
            yield break;
        }

        yield return Co_Land(fish);
        yield return PopupManager.Instance.ShowUntilClosed<PopupFishingResult>(
            param: KZMCommon.Hash(
                PopupFishingResult.PARAM_KEY_FISH_DATA,
                new PopupFishingEventResultData(fishId, weight, fish.grade)
            )
        );
        SSP_Fish.SetActive(false);
        yield return Co_ShowNotices(hadLures);
    }

    /// <summary>
    /// A big fish takes 5.8 + 0.4 + 1 = 7.2 seconds from swing to result, anything else 3.2 + 0.4 +
    /// 1 = 4.6. SSP_Fish is left showing, and Co_TryFishing hides it once the result popup has
    /// closed.
    /// </summary>
    IEnumerator Co_Land(FishData fish)
    {
        var isBig = fish.FishGrade == EFishGrade.BigFish;
        SSP_Ani.PlayAnimation(isBig ? "go_heavy" : "go", loop: false);
        SoundManager.Instance.Play("fishing_swing", ESoundGroup.SFX_UI);
        yield return Wait.Seconds(isBig ? HeavyBiteSeconds : BiteSeconds);

        SSP_Ani.PlayAnimation(isBig ? "end_heavy" : "end", loop: false);
        var sound = fish.FishGrade switch
        {
            EFishGrade.BigFish => "fishing_bigcatch",
            EFishGrade.SmallFish => "fishing_catch",
            _ => "fishing_fail",
        };
        SoundManager.Instance.Play(sound, ESoundGroup.SFX_UI);
        yield return Wait.Seconds(StrikeSeconds);

        // The fish id is the index into the names, so id 1 plays obj3 and id 9 plays obj8. Ids 0
        // and 8 have an empty name and ids past the end give null; neither fits the pattern, so no
        // fish leaps.
        if (_fishAniNames.ElementAtOrDefault(fish.id) is { Length: > 0 } leap)
        {
            SSP_Fish.SetActive(true);
            SSP_Fish.PlayAnimation(leap, loop: false);
        }
        yield return Wait.Seconds(LeapSeconds);
    }

    IEnumerator Co_TryFishingNTimes()
    {
        var hadLures = Machine.LureCount > 0;
        var expected = Machine.MaxPossibleFishingCount;
        var reply = new Reply();
        List<PopupFishingEventResultData> catches = [];
        Machine.TryFishingMaxTimes(
            (isSuccess, ids, weights) =>
            {
                if (isSuccess && ids is [_, ..] && weights is [_, ..])
                    catches = CatchesOf(ids, weights, expected);
                // Take is given no result here, since a failure shows itself below as an empty
                // list of catches.
                reply.Take();
            }
        );
        yield return reply;
        if (catches.Count == 0)
        {
            yield return AlertFailedCast();
            yield break;
        }

        SSP_Ani.PlayAnimation("go", loop: false);
        SoundManager.Instance.Play("fishing_swing", ESoundGroup.SFX_UI);
        yield return Wait.Seconds(ManyBitesSeconds);
        SSP_Ani.PlayAnimation("end", loop: false);
        yield return Wait.Seconds(ManyStrikesSeconds);
        SDB_FishingNTimesLightFx.SetActive(true);
        SDB_FishingNTimesLightFx.PlayAnimation("play", forced: true);
        yield return Wait.Seconds(LightSeconds);
        yield return PopupManager.Instance.ShowUntilClosed<PopupFishingResultList>(
            param: KZMCommon.Hash(PopupFishingResultList.PARAM_KEY_FISH_DATAS, catches)
        );
        SDB_FishingNTimesLightFx.SetActive(false);
        yield return Co_ShowNotices(hadLures);
    }

    /// <summary>Leaves out unknown fish, and makes up for casts without an answer with failures.</summary>
    public static List<PopupFishingEventResultData> CatchesOf(List<int> ids, List<int> weights, int expected)
    {
        // Zip stops at the shorter list. With 5 casts expected, 3 answered and one of their ids
        // unknown, the list gets 2 catches and 5 - 3 = 2 failures, so it can end up shorter than
        // expected.
        var table = Statics.Instance.fish_data;
        List<PopupFishingEventResultData> catches = [];
        foreach (var (id, weight) in ids.Zip(weights))
        {
            if (table.TryGetValue(id, out var fish))
                catches.Add(new(id, weight, fish.grade));
        }

        var answered = Math.Min(ids.Count, weights.Count);
        if (answered >= expected)
            return catches;
        Log.Error(
            $"[PopupFishingEventMain.co_TryFishingNTimes] The number of fish is insufficient. {answered}<{expected}"
        );
        if (table.TryGetValue(FishData.FailId, out var failure))
            catches.AddRange(Enumerable.Repeat(new PopupFishingEventResultData(failure.id, 0, 0), expected - answered));
        return catches;
    }

    IEnumerator Co_ShowNotices(bool hadLures)
    {
        // Only a cast that used up the last lure brings this notice; a ruby cast made with none
        // left has hadLures false.
        if (hadLures && Machine.LureCount == 0 && !GameEventMachine_FISHING_KING.LureLackingAnnoying.IsDisableForever)
            yield return PopupManager.Instance.ShowUntilClosed<PopupFishingLureLacking>();
        SetView();
        yield return PopupGameEventMaxScore.TryShow(Machine);
    }

    static IEnumerator AlertFailedCast() =>
        AlertFailure("GAMEEVENT_FISHING_KING_ERROR_TITLE", "GAMEEVENT_FISHING_KING_ERROR_MESSAGE");
}
