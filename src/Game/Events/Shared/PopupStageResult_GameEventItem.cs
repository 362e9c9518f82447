namespace Zemvora2;

/// <summary>In a stage's result: how much of one of the events' goods the stage has brought.</summary>
public sealed partial class PopupStageResult_GameEventItem : KzmUI
{
    public void SetView(EEventGoodType type, int count)
    {
        AIMG_Icon.SetSprite($"item_15_{(int)type}", "item_default", maintainSize: true);
        TXT_Count.Text = $"{count}";
    }
}
