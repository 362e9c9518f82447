/*
 * Shows a box in the colour of its matchType, with an arrow unless createDir is NONE, and its
 * charge as a number on the figure. Draw sets all of it; after a change of currChargeCount,
 * ShowCharge is enough.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSlotBox : AnimatedObstacle
{
    static readonly string[] _colouredSlots = ["body", "door_right", "door_left", "front"];

    public new SlotBoxData Data => (SlotBoxData)base.Data!;
    protected override string IdleLabel => "ready";

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        if (Data.createDir != (int)SlotBoxData.ECreateDir.NONE)
            GotoAndPlayAtBone($"arrow_{Data.createDir}", "arrow");
        foreach (var slot in _colouredSlots)
            GotoAndPlayAtBone($"c_{Data.matchType}", slot);
        ShowCharge();
    }

    public void ShowCharge()
    {
        // The figure is taken to exist below, which holds just outside headless runs.
        if (!App.IsHeadless)
            dragon_bone_object!.Figure.ShowCount(Data.currChargeCount);
    }
}
