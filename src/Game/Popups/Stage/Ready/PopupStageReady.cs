using KZMAds;
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>The gate to every stage: what is asked there, the boosters to take along, and how the friends did.</summary>
public sealed partial class PopupStageReady : KzmPopup
{
    public const string PARAM_KEY_SEASON = "p1",
        PARAM_KEY_STAGE_ID = "p2";

    static readonly EItemSubType[] _itemIds =
    [
        EItemSubType.ADD_3TURNS,
        EItemSubType.RANDOM_BLIV,
        EItemSubType.CALLING_STRAIGHT_BLIV,
        EItemSubType.LIGHTNING_BLIV,
        EItemSubType.RANDOM_BOX,
        EItemSubType.CALLING_SUPPORT_GROUP,
        EItemSubType.ADD_TURNS_X2,
        EItemSubType.FIRECRACKER_BLIV,
    ];

    Season _season = null!;
    Stage _stage = null!;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        _season = StageManager.Instance.GetSeason(_param.CheckAsInteger(PARAM_KEY_SEASON, -1));
        if (_season.GetStage(_param.CheckAsInteger(PARAM_KEY_STAGE_ID, -1)) is not { } stage)
        {
            Close();
            return;
        }
        _stage = stage;
        if (!StageDataManager.it.LoadStageData(stage.StageId, _season.WorldType))
        {
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "STAGE_DAMAGED");
            Close();
            return;
        }
        TXT_Title.Text = "TITLE_STAGE".Locale(stage.StageId);
        TXT_MissionDesc.Text = "READY_MISSION".Locale(MissionTexts.Goal(), GameInfo.INDEX_TOTAL_TURN);
        AIMG_Bg.SetSprite($"MissionBg_{_season.WorldType}{(stage.IsQepStage ? "_Qep" : "")}");
        _goals.Show(isUnplayed: true);
        _gameEventReward.SetView(stage);
        _powerUp.RefreshPowerUp(stage);
        RefreshItems();
        ShowDetail(null);
        BTN_Fake.SetActive(!KzmBuildSettings.IsService);
        _bottomRanking.SetInfo(_season.WorldType, stage.StageId);
    }

    void RefreshItems()
    {
        var powerUps = _powerUp.ItemIds;
        foreach (var (cell, id) in _items.Zip(_itemIds))
            cell.SetView((int)id, _stage.IsDisabledItem((int)id), powerUps.Contains((int)id), ShowDetail);
    }

    /// <summary>Tells about the booster that was just chosen; else it gives a tip for the stage.</summary>
    void ShowDetail(StageReadyItem? cell)
    {
        if (cell is { Selected: true, ItemId: > 0 and var id })
            TXT_Detail.Text =
                $"<b>{ItemIdsData.NameKey((int)EItemType.ITEM, id).Locale()}</b>\n{ItemIdsData.DescKey((int)EItemType.ITEM, id).Locale()}";
        else
            TXT_Detail.Text = _stage.IsTutorialStage ? "READY_FIRST_STEPS".Locale() : _stage.TooltipMessage;
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Close();
        else if (button == BTN_Start)
            TryGotoInGameScene();
        else if (button == BTN_Fake)
            GotoFakeScene();
    }
}
