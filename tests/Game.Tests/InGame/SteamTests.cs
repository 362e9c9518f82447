/*
 * Checks how steam from two machines covers cells, what it hides there and when it lifts. The
 * constructor lays out, anew for each test, cells with a free, a jailed and a chained block, a
 * boxed obstacle, a cell that both machines list and one without floor. Strike and Burst wear the
 * machines down, and Cells sums up clouds and active blocks as one string to compare.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

/// <summary>Two machines and what their steam shuts.</summary>
public sealed class SteamTests : IDisposable
{
    const int Free = 0,
        Jailed = 1,
        Chained = 2,
        Boxed = 3,
        Shared = 4,
        Hole = 5,
        First = 16,
        Second = 23;

    readonly TestBoard _test = new(
        ". . . . . . . . / . . . . . . . . / _ . . . . . . _ / . . . . . . . .",
        changes: ("layer_board", TestStage.Layer(1, (Hole, 0)))
    );
    readonly Obstacle _wood;

    public SteamTests()
    {
        // The box cell must hold an obstacle and no block, and the cell without floor must be
        // empty.
        _test.Board.RemoveBlock(Boxed, isCheckMission: false);
        _test.Board.RemoveBlock(Hole, isCheckMission: false);
        Put(
            new()
            {
                type = (int)JAIL,
                index = Jailed,
                hp = 1,
            }
        );
        _test.Board.GetBlock(Jailed)!.SetBlockState(EBlockState.CATCH);
        ((ObstacleLockChain)Put(new() { type = (int)LOCK_CHAIN, index = Chained })).SetLockBlock(
            _test.Board.GetBlock(Chained)!
        );
        _wood = Put(
            new()
            {
                type = (int)WOOD,
                index = Boxed,
                hp = 3,
            }
        );
        // The wood has to exist before the box can lock it in.
        var box = ObstacleData.CreateObstacleData<GlassBoxData>(GLASS_BOX, Boxed, 1);
        Put(box);
        box.SetLockedObj(_wood);
        PutMachine(First, "1", $"{Free},{Jailed},{Chained},{Boxed},{Shared},{Hole}");
        PutMachine(Second, "4", $"{Shared}");
    }

    ObstacleLayer Layer => _test.Engine.obstacleLayer;

    public void Dispose() => _test.Dispose();

    Obstacle Put(ObstacleData data) => Layer.CreateObstacleHasData(data, isAddList: true)!;

    Obstacle PutMachine(int cell, string direction, string steam) =>
        Put(
            new SteamMachineData
            {
                type = (int)STEAM_MACHINE,
                index = cell,
                hp = 3,
                direction = direction,
                steam_index = steam,
            }
        );

    void Strike(int machine, ERemoveBlockInfo kind = ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE) =>
        Layer.HitObstacle(machine, null, kind, ECharacterType.NONE);

    /// <summary>
    /// A machine has 3 hit points. The combined strike takes 2, so nothing is due yet; the single
    /// one takes the last, and the machine is gone only after some frames.
    /// </summary>
    void Burst(int machine)
    {
        Strike(machine, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE);
        Assert.False(Layer.IsNeedExecute());
        Strike(machine);
        Assert.True(Layer.IsNeedExecute());
        Assert.True(App.RunUntil(() => Layer.GetObstacle(STEAM_MACHINE, machine) is null, 3));
    }

    /// <summary>Clouds, and the blocks that can be moved, with their state.</summary>
    string Cells()
    {
        var blocks =
            from cell in (int[])[Free, Jailed, Chained, Shared]
            let block = _test.Board.GetBlock(cell)!
            where block.IsActive
            select $" {cell}:{block.State}";
        return string.Join(' ', Layer.GetObstacleListByType(STEAM).Select(static steam => steam.Index).Order())
            + " |"
            + string.Concat(blocks);
    }

    [Fact]
    public void Steam_shuts_each_cell_once_and_goes_with_the_last_machine_that_keeps_it()
    {
        Layer.ActionBeforeGameStart();
        // Six cells are listed by the first machine and one of them again by the second, yet there
        // are five clouds: the shared cell gets one and the cell without floor none.
        Assert.True(App.RunUntil(() => Layer.GetCount(STEAM) == 5, 3));
        Assert.Equal("0 1 2 3 4 | 0:NORMAL 1:CATCH 4:NORMAL", Cells()); // it is still on its way
        Assert.True(
            App.RunUntil(() => !_test.Board.GetBlock(Free)!.IsActive && !_test.Board.GetBlock(Shared)!.IsActive, 3)
        );
        // The condition is never true, so this simply lets the full time pass and everything
        // settle.
        App.RunUntil(static () => false, 2);
        Assert.Equal("0 1 2 3 4 |", Cells());

        Burst(First);
        // Cell 4 stays shut because the second machine still keeps it; the jailed block comes back
        // with its CATCH state.
        Assert.Equal("4 | 0:NORMAL 1:CATCH", Cells()); // the chain holds on, and so does the box
        Assert.False(_wood.IsActive);

        Burst(Second);
        Assert.Equal((0, true), (Layer.GetCount(STEAM), _test.Board.GetBlock(Shared)!.IsActive));
    }

    [Fact]
    public void A_machine_that_bursts_before_its_steam_has_come_makes_none()
    {
        Layer.ActionBeforeGameStart();
        // The burst comes before the clouds have formed. Cell 4 still gets its cloud, from the
        // second machine.
        Burst(First);
        App.RunUntil(static () => false, 3);
        Assert.Equal("4 | 0:NORMAL 1:CATCH", Cells());
    }

    [Fact]
    public void A_machine_looks_as_strong_as_it_is()
    {
        var machine = Layer.GetSingleObstacle(Second)!;
        List<string?> looks = [machine.dragon_bone_object!.GetPlayingLabel()];
        // Each hit is read twice, at once for the reaction and after a pause for the look it
        // settles in. With the start that makes seven labels; after the third hit the machine
        // waits to explode and is not removed.
        for (var hit = 0; hit < 3; hit++)
        {
            Strike(Second);
            looks.Add(machine.dragon_bone_object!.GetPlayingLabel());
            App.RunUntil(static () => false, 2);
            looks.Add(machine.dragon_bone_object!.GetPlayingLabel());
        }
        Assert.Equal(
            ["high_idle", "high_hit", "medium_idle", "medium_hit", "low_idle", "low_hit", "explode_wait"],
            looks
        );
    }

    /// <summary>
    /// The direction is a string code and not an angle: "3" turns the machine by 90 degrees and "4"
    /// by -90.
    /// </summary>
    [Theory]
    [InlineData("1", 0)]
    [InlineData("2", 180)]
    [InlineData("3", 90)]
    [InlineData("4", -90)]
    public void Machines_point_where_their_steam_goes(string direction, float degrees) =>
        Assert.Equal(degrees, PutMachine(17, direction, "").Object.Rotation);
}
