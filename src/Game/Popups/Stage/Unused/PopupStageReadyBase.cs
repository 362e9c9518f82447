/*
 * Sets up a stage's start popup and takes the player from it to the stage. SetInfo looks the stage
 * up and stores its ids, from which the booster cells and the panel at the bottom are filled. The
 * cells call back ShowItemInfo when switched on and ShowRecommendItem when switched off, which
 * swaps that panel. Start sends the boosters in use to the server and fades to the stage only
 * after a success. _lockedButtons blocks the buttons and the back key while the request runs, and
 * again from the fade on.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>
/// A simpler gate to a stage than <see cref="PopupStageReady"/>, which only the gallery opens. It takes no heart, and reports the
/// chosen boosters to the server without handing them to the stage.
/// </summary>
public partial class PopupStageReadyBase : KzmPopup
{
    public const int ITEM_ADDMOVE3_ONEPRICE = 500;

    const float FadeSeconds = 0.2f;

    /// <summary>What a stage's recommended id means; any other number is a booster's.</summary>
    public enum ERecommendType
    {
        TUTORIAL = 0,
        ITEM = 1,
        TIP = 99,
    }

    /// <summary>Other boosters have the first.</summary>
    static readonly Dictionary<ERecommendItemType, int> _recommendFrames = new()
    {
        [ERecommendItemType.RANDOMBLIV] = 1,
        [ERecommendItemType.SUMMON_LINEBLIV] = 2,
        [ERecommendItemType.SUPPORTGROUP] = 4,
        [ERecommendItemType.MULMOVE2] = 5,
        [ERecommendItemType.LIGHTINFBLIV] = 9,
        [ERecommendItemType.FIREWORKBLIV] = 11,
        [ERecommendItemType.CIRCLE_BLIV] = 7,
        [ERecommendItemType.CLICK_BLIV] = 8,
        [ERecommendItemType.STRIPE_BLIV] = 10,
        [ERecommendItemType.SHUFFLE] = 6,
        [ERecommendItemType.RANDOMBOX] = 3,
    };

    EWorldType _worldType = EWorldType.ISLAND;
    /// <summary>
    /// -1 means not set. _currStageId is the stage the season stands at, not the chosen one, and
    /// decides which boosters are locked.
    /// </summary>
    int _stageNum = -1,
        _recommentItemId = -1,
        _currStageId = -1;
    bool _lockedButtons;
    /// <summary>
    /// Set by ShowItemInfo as the target of the extra button, which does nothing while this is
    /// null.
    /// </summary>
    ReadyItemCell? _shownCell;

    int SeasonId => Season.WorldTypeToSeason(_worldType);

    /// <summary>Stops where the stage lacks a mission or a recommendation.</summary>
    public virtual void SetInfo(EWorldType worldType, int stageId)
    {
        _worldType = worldType;
        BTN_Fake.SetActive(!KzmBuildSettings.IsService);
        var season = StageManager.Instance.GetSeason(worldType);
        _currStageId = season?.CurrentStageId ?? -1;
        if (_currStageId == -1 || season?.GetStage(stageId) is not { } stage)
            return;
        (_stageNum, _recommentItemId) = (stage.StageId, stage.RecommendedItemId);
        if (stage.MissionId == -1 || _recommentItemId == -1)
            return;

        TXT_txtStage.Text = "TITLE_STAGE".Locale(_stageNum);
        if (Statics.Instance.stage_mission.TryGetValue(stage.MissionId, out var mission))
            TXT_txtMission.Text = mission.desc.Locale();
        SetItemList();
        ShowRecommendItem();
        _bottomRanking.SetInfo(worldType, stageId);
    }

    public void SetItemList()
    {
        if (_stageNum == -1 || _recommentItemId == -1)
        {
            Log.Error("잘못된 데이터 입력");
            return;
        }
        foreach (var cell in _itemList)
        {
            // A cell without a type ends the loop, so the cells after it are not set up.
            if (cell._readyItemType == EInGameItemType.UNKNOWN)
            {
                Log.Error("cell의 값이 null 이거나, 아이템 타입이 잘못되었습니다.");
                return;
            }
            // A recommended id of 0 disables the boosters for the stage. Locks go by the current
            // stage: at 45, FIREWORKBLIV (42) is open and LIGHTINFBLIV (50) still locked,
            // whichever stage was chosen.
            if (_recommentItemId == (int)ERecommendType.TUTORIAL)
                cell.SetDisableItemInfo(_currStageId);
            else
                cell.SetUsingItemInfo(_currStageId, ShowItemInfo, ShowRecommendItem);
        }
    }

    void InitBottomInfo()
    {
        foreach (var area in (SceneObject[])[OBJ_itemDesc, OBJ_itemRecommend, OBJ_tutorial, OBJ_tip, OBJ_coinBox])
            area.SetActive(false);
    }

    public void ShowRecommendItem()
    {
        InitBottomInfo();
        // 99 and 0 are tested before the table, so neither is looked up as an item.
        if (_recommentItemId == (int)ERecommendType.TIP)
            OBJ_tip.SetActive(true);
        else if (_recommentItemId == (int)ERecommendType.TUTORIAL)
            OBJ_tutorial.SetActive(true);
        else if (Statics.Instance.item.TryGetValue(_recommentItemId, out var item))
        {
            OBJ_itemRecommend.SetActive(true);
            SetRecommendIconImage(_recommentItemId);
            TXT_txtRecommendItemName.Text = item.name.Locale();
            TXT_txtRecommendItemDesc.Text = item.desc;
        }
        else
            Log.Error("해당 아이탬 존재하지 않음!");
    }

    void SetRecommendIconImage(int itemId) =>
        ABC_iconRecommendItem.GotoAndStop(_recommendFrames.GetValueOrDefault((ERecommendItemType)itemId));

    public void ShowItemInfo(EInGameItemType type, ERandomBoxItemType drawn)
    {
        InitBottomInfo();
        var hasDrawn = drawn != ERandomBoxItemType.UNKNOWN;
        // A random box goes by what was drawn from it. With nothing drawn the id is that of
        // UNKNOWN, and where the table has no such row the RANDOMBOX texts below are used.
        var id = hasDrawn || type == EInGameItemType.RANDOMBOX ? (int)drawn : (int)type;
        Statics.Instance.item.TryGetValue(id, out var item);
        OBJ_itemDesc.SetActive(item is not null);
        OBJ_coinBox.SetActive(item?.id == (int)EInGameItemType.ADDMOVE3);
        TXT_txtCoinBox.Text = $"{ITEM_ADDMOVE3_ONEPRICE}";
        TXT_txtItemDescTitle.Text = (item?.name ?? "RANDOMBOX_NAME").Locale();
        TXT_txtItemDescDetail.Text = item?.desc ?? "RANDOMBOX_DESC".Locale();
        TXT_txtBtnExtra.Text = (hasDrawn ? "BTN_BUYBACK" : "BTN_BUYADD").Locale();

        // Found by the switch's own type, not by what was drawn, since a drawn booster belongs to
        // the RANDOMBOX cell.
        _shownCell = _itemList.Find(cell => cell._readyItemType == type);
        if (_shownCell is null)
            Log.Error("Cell is NULL!");
    }

    public override void OnButtonEvent(Button button)
    {
        if (_lockedButtons)
            return;
        if (button == BTN_btnStart)
            GotoGameScene();
        else if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnExtra)
            _shownCell?.ShowBuyPopup();
        else if (button == BTN_Fake)
            GotoFakeGameScene();
    }

    /// <summary>
    /// While locked it answers true without running the base handler, so the key cannot close the
    /// popup under a running request.
    /// </summary>
    public override bool OnCloseBackButton() => _lockedButtons || base.OnCloseBackButton();

    void GotoGameScene()
    {
        _lockedButtons = true;
        var uses = JsonNode.Object();
        // A booster in use goes under its item id, a random box under the id of what was drawn.
        // With none in use an empty object is still sent.
        foreach (var cell in _itemList.Where(static cell => cell.isUsingItem))
        {
            var hasDrawn = cell.randomBoxItemType != ERandomBoxItemType.UNKNOWN;
            var id = hasDrawn ? (int)cell.randomBoxItemType : (int)cell._readyItemType;
            uses[$"{id}"] = 1;
        }
        var overlay = SimpleLoading.Wait();
        Server.Instance.item_use(
            isSuccess =>
            {
                // Both outcomes free the screen first: after a failure or a damaged stage the
                // player needs the buttons again, and a success locks them anew in FadeTo.
                overlay.Dispose();
                _lockedButtons = false;
                if (isSuccess)
                    GotoInGameScene();
                else
                    Log.Error("아이템 사용 실패");
            },
            _stageNum,
            SeasonId,
            uses
        );
    }

    void GotoInGameScene()
    {
        // The stage's scene plays what was loaded last.
        if (InGameScene.Choose(_worldType, _stageNum))
            FadeTo(ESceneType.InGameScene);
        else
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "STAGE_DAMAGED");
    }

    void GotoFakeGameScene()
    {
        // The parameters are set before the fade, so that they are in place when the scene starts.
        // This path reports no boosters.
        FakeGame.FakeGameSceneMain.SetOpenParam(new(SeasonId, _stageNum));
        FadeTo(ESceneType.FakeGameScene);
    }

    void FadeTo(ESceneType scene)
    {
        // Nothing here unlocks again, so a second press cannot start another fade.
        _lockedButtons = true;
        SimpleLoading.Depart(FadeSeconds);
        StepRunner.Start(PopupStageReady.Co_GotoIngameScene(scene));
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupStageReadyBase>(static popup =>
            popup.SetInfo(WorldMap.WorldMapSceneMain.WorldType, 19)
        );
}
