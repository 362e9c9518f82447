namespace Zemvora2;

/// <summary>Tells the goal before play begins, and goes by itself.</summary>
public sealed partial class PopupMissionNotice : KzmPopup
{
    const double Seconds = 2;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (GeneralDataManager.IsISLAND())
            SoundManager.Instance.Play("mission_notice", "ingame");
        else if (GeneralDataManager.IsSPACE())
            SoundManager.Instance.Play("mission_notice_space", "ingame");
        TXT_txtTitle.Text = "TITLE_STAGE".Locale(StageDataManager.it.GetStageIndex());
        TXT_desc.Text = MissionTexts.Goal();
        _goals.Show();
        Run(Co_DelayClose());
    }

    IEnumerator Co_DelayClose()
    {
        yield return Wait.Seconds(Seconds);
        Close();
    }

    public override void OnButtonEvent(Button button) => Close();
}
