using ServerStatics;
using static Zemvora2.InGame.Data.Obstacles.SlotBoxData;

namespace Zemvora2;

// What flies from one cell to another and does something there.
partial class GameEffectController
{
    const double ThrowSeconds = 0.3;

    /// <summary>The callback comes when it arrives. turned: its picture points upwards and is turned to where it flies.</summary>
    public void Throw(
        string name,
        string label,
        Vector2 from,
        int target,
        Action arrived,
        double seconds = ThrowSeconds,
        bool turned = false
    )
    {
        var (flying, place) = (GetBoneEffect(name, from).Play(label), Coordinate.ToPosition(target));
        if (turned)
            flying.Object.Rotation = KZMMath.GetBetweenAngle(from, place) - 90;
        flying
            .Object.MoveTo(place, seconds)
            .OnDone(() =>
            {
                flying.Hide();
                arrived();
            });
    }

    void ThrowToEach(string name, int from, IReadOnlyCollection<int> targets, Action done)
    {
        var flying = targets.Count;
        foreach (var target in targets)
            Throw(
                name,
                "go",
                Coordinate.ToPosition(from),
                target,
                () =>
                {
                    if (--flying == 0)
                        done();
                }
            );
    }

    /// <summary>The charge of a removed block flies to the lazers.</summary>
    public void DisplayExplodeBullet(int from, IReadOnlyCollection<int> targets, Action done)
    {
        DisplaySpriteAnimation("db_explode_bullet", from);
        foreach (var cell in targets.Append(from))
            DisplaySpriteAnimation("db_sub_lazer", cell);
        ThrowToEach("db_move_bullet", from, targets, done);
    }

    /// <summary>A key opens into one light for each lock.</summary>
    public void DisplayExplodeBlockLockEnergy(int from, IReadOnlyCollection<int> targets, Action done)
    {
        DisplaySpriteAnimation("db_key_explosion", from);
        ThrowToEach("db_key_fire", from, targets, done);
    }

    /// <summary>A bolt from each point turns to the target of the same place in the list and darts there; -1 is no target.</summary>
    public void DisplayAttackLightning(List<int> points, List<int> targets)
    {
        if (targets.Count > 0)
            gameEngine.boardLayer.GetHandler<InGame.Handlers.Boards.CarpetTileHandler>()?.ExplodeCarpetImmediately();
        var struck = targets.FindAll(static target => target >= 0);
        if (struck.Count > 0)
            gameEngine.animController.GoOnBeside(Co_AttackLightning(points, struck));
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

    /// <summary>Ends when the bolt sets out.</summary>
    IEnumerator RotateLightning(int index, int target)
    {
        var (from, to) = (Coordinate.ToPosition(index), Coordinate.ToPosition(target));
        var bolt = GetBoneEffect("db_moving_lightning", from).Play("rotate");
        yield return bolt.Object.RotateTo(
            KZMMath.GetBetweenAngle(from, to),
            EConfig.InGameSetting.LIGHTNING_ROTATION_SPEED
                / Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.summon_stripe_bliv)
        );
        yield return bolt.Play("ready");
        bolt.Play("play").Object.MoveTo(to, EConfig.InGameSetting.LIGHTINIG_MOVING_SPEED).OnDone(bolt.Hide);
    }

    public void DisplayExplodeByLightning(int index) => DisplaySpriteAnimation("db_attack_lightning", index);

    /// <summary>A slot box shoots along its row or column, or all around.</summary>
    public void DisplaySlotBoxShot(int index, ECreateDir direction)
    {
        if (App.IsHeadless)
            return;
        var shot = GetBoneEffect("db_slot_box_shooting", Coordinate.ToPosition(index));
        shot.Object.Rotation = direction == ECreateDir.VERTICAL ? 90 : 0;
        shot.PlayAndHide(direction == ECreateDir.CIRCLE ? "e_3" : "e_1");
    }
}
