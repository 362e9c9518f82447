using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSlotBox : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => "ready";

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        var box = (SlotBoxData)data;
        GotoAndPlayAtBone($"c_{box.matchType}", "body");
        GotoAndPlayAtBone($"arrow_{box.createDir}", "arrow");
        Refresh(data);
    }

    public override void Refresh(ObstacleData data)
    {
        if (!App.IsHeadless)
            dragon_bone_object!.Figure.ShowCount(((SlotBoxData)data).currChargeCount);
    }

    /// <summary>Shows how many special blocks it makes.</summary>
    public IWait Win(int count)
    {
        var end = PlayToEnd("win");
        GotoAndPlayAtBone($"s_{count}", "selected_number");
        return end;
    }
}
