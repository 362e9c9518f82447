/*
 * Draws the machines of the board and the steam, picking figure labels and slot pictures from the
 * obstacle data. Draw dresses a view, Refresh brings later changes into it, and an IdleLabel that
 * reads hit points or a charge is worked out each time it is asked for, so it fits the state of
 * that moment. Where Destroy is overridden, it plays a last label and hands base.Destroy over as
 * the callback, so the view stays until that animation is done.
 */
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
        // The figure is taken for granted only with a window, so the headless test has to come
        // first.
        if (!App.IsHeadless)
            dragon_bone_object!.Figure.ShowCount(((SlotBoxData)data).currChargeCount);
    }

    /// <summary>Shows how many special blocks it makes.</summary>
    public IWait Win(int count)
    {
        // The wait belongs to the whole "win" animation. The number is put on straight after the
        // start, so it is there while the caller waits.
        var end = PlayToEnd("win");
        Dress("selected_number", $"s_{count}");
        return end;
    }
}

public sealed class ObstacleSteamMachine : AnimatedObstacle
{
    /// <summary>
    /// 0 has to be caught here, because StateOf would call it "high". With 2 left the label is
    /// "medium_idle".
    /// </summary>
    protected override string IdleLabel => HpValue == 0 ? "explode_wait" : StateOf(HpValue) + "_idle";

    /// <summary>
    /// Only 1 and 2 have names of their own; any other number, 0 included, gives "high".
    /// </summary>
    public static string StateOf(int hp) =>
        hp switch
        {
            1 => "low",
            2 => "medium",
            _ => "high",
        };

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Object.Rotation = ((SteamMachineData)data).Degrees;
    }
}

/// <summary>A cloud in one of two shapes.</summary>
public sealed class ObstacleSteam : AnimatedObstacle
{
    const float ShortestFlight = 0.6f,
        LongestFlight = 1.2f;

    /// <summary>
    /// Drawn once for each view, so that its labels stay with one shape: "play2" is followed by
    /// "disappear2".
    /// </summary>
    readonly int _shape = RandomHelper.Range(1, 3);

    public override EObstacleAttributeType AttributeType => IncludeBlock;
    protected override string IdleLabel => $"play{_shape}";

    /// <summary>It grows on its way from the machine to its cell.</summary>
    public void ComeFrom(Vector2 machine)
    {
        if (App.IsHeadless)
            return;
        // The cell's place is read before the cloud is put at the machine, or there would be no
        // way back to it. Both movements share one duration, so it is full size just as it
        // arrives.
        var (place, seconds) = (Object.Position2, Rand.Looks.Range(ShortestFlight, LongestFlight));
        Object.Position2 = machine;
        Object.SetScale(0);
        Object.MoveTo(place, seconds);
        Object.ScaleTo(1, seconds);
    }

    public override void Destroy() => GotoAndPlay($"disappear{_shape}", base.Destroy);
}

public sealed class ObstacleSnowMan : AnimatedObstacle
{
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        // The number becomes the name of a character in lower case, and the same name dresses all
        // three slots. A number that the enum doesn't name would come out as digits.
        var colour = ((ECharacterType)((SnowManData)data).block_type).ToString().ToLowerInvariant();
        foreach (var slot in (ReadOnlySpan<string>)["hat", "mouth", "skarf"])
            Dress(slot, colour);
    }
}

/// <summary>It stands over four cells and has a look of its own in each world.</summary>
public sealed class ObstacleWaterTank : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => $"ready_{((WaterTankData)Data!).chargeCount}";

    /// <summary>
    /// It doesn't call base.Draw: the figure depends on the world, so it is chosen here and the
    /// idle label started by hand.
    /// </summary>
    protected override void Draw(ObstacleData data)
    {
        ShowFigure(GeneralDataManager.IsSPACE() ? "ObstacleWaterTankSpace" : "ObstacleWaterTank");
        PlayIdle();
        // Half a tile along both axes leads from the middle of its own cell to the corner that the
        // four cells share. The step is added to the present position, so each further Draw would
        // move it again.
        Object.Position2 += new Vector2(EConfig.TileObject.HALF_WIDTH, -EConfig.TileObject.HALF_HEIGHT);
    }
}

public sealed class ObstacleRainbowDice : AnimatedObstacle
{
    const string LastFloor = "destroy_1";

    protected override string IdleLabel => $"idle_{HpValue}";

    public override void Refresh(ObstacleData data) =>
        Dress("head", ((RainbowDiceData)data).currType.ToString().ToLowerInvariant());

    public override void Destroy() => GotoAndPlay(LastFloor, base.Destroy);
}

public sealed class ObstacleFirework : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    /// <summary>
    /// Any hit count but 0 gives "idle2": a horizontal one that was hit once rests on
    /// "box_horizon_idle2".
    /// </summary>
    protected override string IdleLabel => Prefix + (((FireworkData)Data!).hitCount == 0 ? "idle" : "idle2");

    string Prefix =>
        ((FireworkData)Data!).Shape switch
        {
            FireworkData.FireworkType.Horizontal => "box_horizon_",
            FireworkData.FireworkType.Vertical => "box_vertical_",
            _ => "box_cross_",
        };

    /// <summary>
    /// Callers give the label without its beginning; the prefix for the shape is put before it
    /// here.
    /// </summary>
    public void PlayOnce(string label) => PlayOnce(Prefix + label, null);
}
