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
        Dress("body", $"c_{box.matchType}");
        Dress("arrow", $"arrow_{box.createDir}");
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
        Dress("selected_number", $"s_{count}");
        return end;
    }
}
