using System.Globalization;
using KZMAds;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap.TopUI;

namespace Zemvora2;

// The way from the popup into the stage.
public sealed partial class PopupStageReady
{
    const float TipSeconds = 0.2f,
        DarkSeconds = 0.25f;

    Step? _start,
        _heartFlight;

    /// <summary>The answer to an earlier start was lost: the heart that is missing may have gone for this one.</summary>
    static bool MayHavePaidHeart =>
        ServerRequestManager.Instance.IsInDoubt(Server.Instance.userAttr_heart_decr(null, 1, false, isBatch: true));

    void TryGotoInGameScene()
    {
        if (Me.Instance.HeartCount > 0 || FreeHearts.RemainingTime > TimeSpan.Zero || MayHavePaidHeart)
        {
            if (_start is null or { IsDone: true })
                _start = Run(Co_TryGotoInGame());
            return;
        }
        if (
            AdsManager.Instance.CheckRewardVideoUsable(
                AdsManager.ERewardVideoPlacementId.BUY_HEART,
                inCheckCooltime: true
            )
        )
            PopupManager.Instance.Show<PopupAdsLackHeart>();
        else
        {
            Zemvora2Analytics.UpdateFrom("/popup/ingame_start");
            PopupCashShop.Open(EItemType.HEART);
        }
    }

    IEnumerator Co_TryGotoInGame()
    {
        isBackButtonUsable = false;
        try
        {
            if (
                AdsManager.Instance.CheckAdsInterstitialUsable(
                    AdsManager.EInterstitialPlacementId.INGAME_START,
                    inCheckCooltime: true
                )
            )
            {
                var advert = new Reply();
                AdsManager.Instance.ShowInterstitial(advert.Take, AdsManager.EInterstitialPlacementId.INGAME_START);
                yield return advert;
            }
            var items = _items
                .Where(static cell => cell.Selected && cell.Object.IsActive)
                .Select(static cell => new UsingItemInfo
                {
                    ItemId = cell.ItemId,
                    IsFree = cell.IsFree,
                    IsPowerUp = cell.IsPowerUp,
                })
                .ToList();
            _heartFlight = Run(Co_MoveHeart());
            var paid = new Reply();
            Pay(items, paid.Take);
            yield return paid;
            if (!paid.IsSuccess)
            {
                SimplePopup.Alert<PopupManager>("TITLE_ALARM", "INGAME_START_FAILE");
                yield break;
            }
            AdsManager.Instance.AddInterstitialTodayData(
                AdsManager.EInterstitialPlacementId.INGAME_START,
                AdsManager.TODAY_PLAYING_STAGE_DATA,
                1
            );
            foreach (var machine in GameEventScheduler.Instance.StageHooks)
                yield return machine.OnStageStart();
            yield return _heartFlight.Settled;
            SoundManager.Instance.Play(
                _stage.IsQepStage ? "qep_stage_start"
                    : _season.WorldType == EWorldType.SPACE ? "stage_start_space"
                    : "stage_start",
                "ui"
            );
            yield return Co_GotoIngameScene(items);
        }
        finally
        {
            isBackButtonUsable = true;
        }
    }

    /// <summary>Boosters and heart go together or not at all, so that a refused start costs nothing.</summary>
    void Pay(List<UsingItemInfo> items, Action<bool> done)
    {
        List<JsonNode> batch = [];
        var uses = JsonNode.Object();
        foreach (var item in items)
            if (!item.IsFree)
                uses[item.ItemId.ToString(CultureInfo.InvariantCulture)] = 1;
        if (uses.Count > 0)
            batch.Add(Server.Instance.item_use(null, _stage.StageId, _season.SeasonId, uses, isBatch: true));
        if (FreeHearts.RemainingTime == TimeSpan.Zero)
        {
            var isFull =
                ServerModel.Instance.HeartSimulator.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount();
            batch.Add(Server.Instance.userAttr_heart_decr(null, 1, change_heart_last: isFull, isBatch: true));
        }
        if (batch.Count == 0)
            done(true);
        else
            Server.Instance.batch(done, batch);
    }

    IEnumerator Co_GotoIngameScene(List<UsingItemInfo> items)
    {
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = _season.WorldType,
                SeasonId = _season.SeasonId,
                StageId = _stage.StageId,
                ItemInfos = items,
            }
        );
        SimpleLoading.ShowTip(TipFor(items), TipSeconds);
        yield return Wait.Seconds(DarkSeconds);
        AppControllers.Instance.StartGame();
        yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.InGameScene);
    }

    /// <summary>For developers: the same road without play.</summary>
    void GotoFakeScene()
    {
        FakeGame.FakeGameSceneMain.SetOpenParam(new(_season.SeasonId, _stage.StageId));
        KzmSceneManager.Instance.LoadSceneAsync(ESceneType.FakeGameScene);
    }

    SimpleLoading.TipStyle TipFor(List<UsingItemInfo> items) =>
        _stage.IsQepStage ? SimpleLoading.TipStyle.Qep
        : items.Exists(static item => item.ItemId == (int)EItemSubType.FIRECRACKER_BLIV)
            ? SimpleLoading.TipStyle.Firecracker
        : items.Exists(static item => item.ItemId == (int)EItemSubType.LIGHTNING_BLIV) || RandomHelper.Half()
            ? SimpleLoading.TipStyle.Lightning
        : SimpleLoading.TipStyle.Firecracker;

    /// <summary>A heart leaves the balance and bursts on the button.</summary>
    IEnumerator Co_MoveHeart()
    {
        var heart = SDB_heart.Object;
        heart.WorldPosition2 = viewCamera!.ToWorld(HeartView.HeartScreenPosition);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        heart.SetActive(true);
        SDB_heart.PlayAnimation("create", forced: true);
        yield return Wait.Seconds(0.2);
        SDB_heart.PlayAnimation("move", forced: true);
        var (start, target) = (heart.Position2, heart.Parent!.ToLocal(IMG_heart.Object.WorldPosition2));
        var way = target - start;
        yield return heart
            .MoveAlong(
                [
                    start + new Vector2(way.X * 0.75f, way.Y * 0.15f),
                    start + new Vector2(way.X * 1.15f, way.Y * 0.6f),
                    target,
                ],
                0.7
            )
            .Ease(Eases.OutCirc);
        SDB_heart.PlayAnimation("explode", forced: true);
        SoundManager.Instance.Play(_season.WorldType == EWorldType.SPACE ? "heart_use_space" : "heart_use", "ui");
        yield return Wait.Seconds(0.5);
        heart.SetActive(false);
    }
}
