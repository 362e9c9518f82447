using ServerStatics;
using static Zemvora2.EInGameEffect;
using static Zemvora2.InGame.Data.Obstacles.SlotBoxData;

namespace Zemvora2;

// What flies from one cell to another and does something there.
partial class GameEffectController
{
    const double ThrowSeconds = 0.3;

    /// <summary>The callback comes when it arrives. turned: its picture points upwards and is turned to where it flies.</summary>
    public Tween Throw(
        string name,
        string label,
        Vector2 from,
        int target,
        Action arrived,
        double seconds = ThrowSeconds,
        bool turned = false,
        float speed = 1
    )
    {
        var (flying, place) = (GetBoneEffect(name, from).Play(label, speed), Coordinate.ToPosition(target));
        if (turned)
            flying.Object.Rotation = KZMMath.GetBetweenAngle(from, place) - 90;
        return flying
            .Object.MoveTo(place, seconds)
            .OnDone(() =>
            {
                flying.Hide();
                arrived();
            });
    }

    void ThrowToEach(string name, Vector2 from, IReadOnlyCollection<int> targets, Action done)
    {
        var flying = targets.Count;
        foreach (var target in targets)
            Throw(name, "go", from, target, Arrive);

        void Arrive()
        {
            if (--flying == 0)
                done();
        }
    }

    /// <summary>The charge of a removed block flies to the lazers.</summary>
    public void DisplayExplodeBullet(Vector2 from, IReadOnlyCollection<int> targets, Action done)
    {
        DisplayDragonBoneAnimation(DB_EXPLODE_BULLET, "play", from);
        DisplayDragonBoneAnimation(DB_SUB_LAZER, "play", from);
        foreach (var cell in targets)
            DisplayDragonBoneAnimation(DB_SUB_LAZER, "play", cell);
        ThrowToEach(DB_MOVE_BULLET, from, targets, done);
    }

    /// <summary>A key opens into one light for each lock.</summary>
    public void DisplayExplodeBlockLockEnergy(Vector2 from, IReadOnlyCollection<int> targets, Action done)
    {
        DisplayDragonBoneAnimation(DB_KEY_EXPLOSION, "play", from);
        ThrowToEach(DB_KEY_FIRE, from, targets, done);
    }

    /// <summary>A bolt from each point turns to the target of the same place in the list and darts there; -1 is no target.</summary>
    public void DisplayAttackLightning(List<int> points, List<int> targets)
    {
        if (targets.Count > 0)
            gameEngine.boardLayer.GetHandler<InGame.Handlers.Boards.CarpetTileHandler>()?.ExplodeCarpetImmediately();
        var struck = targets.FindAll(static target => target >= 0);
        if (struck.Count > 0)
            gameEngine.animController.GoOnBeside(EAnimation.EXPLODE_BY_LIGHTNING, Co_AttackLightning(points, struck));
        else
            gameEngine.blockBoard!.CheckExplodeListDone();
    }

    IEnumerator Co_AttackLightning(List<int> points, List<int> targets)
    {
        var aiming = points.Zip(targets, (from, to) => gameEngine.RunTurn(RotateLightning(from, to), this)).ToList();
        yield return Wait.For(() => aiming.TrueForAll(static bolt => bolt.IsDone));
        gameEngine.SetAnimation(
            -1,
            EAnimation.EXPLODE_BY_LIGHTNING,
            EConfig.InGameSetting.LIGHTINIG_TARGET_EXPLODE_TERM,
            targets,
            ignoreExist: true
        );
    }

    /// <summary>Counter-clockwise from the way to the right, from -180 to 180.</summary>
    public static float GetDegree(Vector2 from, Vector2 to) =>
        float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X));

    /// <summary>Ends when the bolt sets out.</summary>
    IEnumerator RotateLightning(int index, int target)
    {
        var (from, to) = (Coordinate.ToPosition(index), Coordinate.ToPosition(target));
        var bolt = GetBoneEffect(DB_MOVING_LIGHTNING, from).Play("rotate");
        yield return bolt.Object.RotateTo(
            GetDegree(from, to),
            EConfig.InGameSetting.LIGHTNING_ROTATION_SPEED
                / Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.summon_stripe_bliv)
        );
        yield return bolt.Play("ready");
        bolt.Play("play").Object.MoveTo(to, EConfig.InGameSetting.LIGHTINIG_MOVING_SPEED).OnDone(bolt.Hide);
    }

    public void DisplayExplodeByLightning(int index) => DisplayDragonBoneAnimation(DB_ATTACK_LIGHTNING, "play", index);

    /// <summary>A slot box shoots along its row or column, or all around.</summary>
    public void DisplaySlotBoxShot(int index, ECreateDir direction)
    {
        if (App.IsHeadless)
            return;
        var shot = GetBoneEffect(DB_SLOT_BOX_SHOOTING, Coordinate.ToPosition(index));
        shot.Object.Rotation = direction == ECreateDir.VERTICAL ? 90 : 0;
        shot.PlayAndHide(direction == ECreateDir.CIRCLE ? "e_3" : "e_1");
    }
}
