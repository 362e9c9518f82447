using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The strip in the popup before a stage: what the stage brings in a running contest.</summary>
public sealed partial class GameEventReward : KzmUI
{
    public void SetView(Stage stage)
    {
        var promise = StageGoods.BeforeStage(stage);
        Object.SetActive(promise is not null);
        if (promise is null)
            return;
        AIMG_Icon.SetSprite(promise.Icon, maintainSize: true);
        TXT_Count.Text = promise.Count > 0 ? $"{promise.Count}" : "";
    }
}
