using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>The king, over four cells, with his strength above him.</summary>
public sealed class ObstacleKingMinion : MultiIndexObstacle
{
    /// <summary>Into so many parts his strength is divided.</summary>
    const int GaugeParts = 15;

    DragonBonesAnimation? _gauge;

    public new KingMinionData Data => (KingMinionData)base.Data;
    protected override string IdleLabel => $"king_{Data.GetHPLabel()}";

    public void DisplayHitAnimation()
    {
        PlayOnce($"hit_{Data.GetHPLabel()}");
        var parts = (int)MathF.Ceiling((float)Data.hp * GaugeParts / Data.king_hp);
        if (App.IsHeadless || parts >= GaugeParts)
            return;
        if (_gauge is null)
        {
            _gauge = new SceneObject("KingMinionGauge", Object) { Depth = -1 }.Add<DragonBonesAnimation>();
            _gauge.Figure.Source = "KingMinionGauge";
        }
        _gauge.GotoAndStop($"hp_{parts:D2}");
    }

    public override void Destroy()
    {
        _gauge?.Object.Destroy();
        GotoAndPlay("king_bliv_die", base.Destroy);
    }
}
