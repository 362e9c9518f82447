using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2
{
    /// <summary>A minion: it looks as strong as it is, and shows its strength once it has been hit or touched.</summary>
    public class ObstacleMinion : AnimatedObstacle
    {
        MinionGauge? _gauge;

        public new MinionData Data => (MinionData)base.Data!;
        public string HPLabel => Data.GetHPLabel();

        protected override string IdleLabel => $"minion_{HPLabel}";
        protected virtual string DieLabel => "minion_die";
        protected virtual string FigureName => $"Obstacle{Kinds.JoinedName(Type)}";

        /// <summary>Between 0 and 1.</summary>
        protected virtual float Strength => (float)Data.hp / Data.healthPoint;

        protected override void Draw(ObstacleData data)
        {
            ShowFigure(FigureName);
            PlayIdle();
            // It may stand on something that came later.
            Object.Depth = -1;
            if (!App.IsHeadless)
                _gauge = new SceneObject("MinionGauge", Object)
                {
                    Position = new(0, EConfig.TileObject.HEIGHT * -0.36f, -10),
                }.Add<MinionGauge>();
            SetActiveGauge(false);
        }

        public void SetActiveGauge(bool isShown)
        {
            if (_gauge is null || !IsActive)
                return;
            _gauge.Refresh(Strength);
            _gauge.Object.SetActive(isShown);
        }

        public void HitMinion()
        {
            PlayOnce($"hit_{HPLabel}");
            SetActiveGauge(true);
        }

        public IEnumerator Co_DisplayAttackAnimation()
        {
            dragon_bone_object!.SetTimeScale(
                Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.minion_attack)
            );
            yield return PlayToEnd($"attack_{HPLabel}");
            dragon_bone_object.SetTimeScale(1);
            PlayIdle();
        }

        /// <summary>It is off the board already, and dies before everybody's eyes.</summary>
        public override void Destroy()
        {
            _gauge?.Object.Destroy();
            GotoAndPlay(DieLabel, base.Destroy);
        }
    }
}

namespace Zemvora2.InGame.Object.Obstacles
{
    /// <summary>Carries the number of the moves that it has stolen.</summary>
    public sealed class ObstacleLupinMinion : ObstacleMinion
    {
        protected override void Draw(ObstacleData data)
        {
            base.Draw(data);
            Refresh(data);
        }

        public override void Refresh(ObstacleData data)
        {
            if (App.IsHeadless)
                return;
            var (tens, units) = Math.DivRem(((LupinMinionData)data).stolenTurn, 10);
            Write("tens_place", tens > 0 ? tens : null);
            Write("units_place", tens > 0 ? units : null);
            Write("single_units_place", tens > 0 ? null : units);
        }

        void Write(string slot, int? digit) =>
            dragon_bone_object!.GotoAndPlayAtBone(digit is null ? "n_none" : $"n_{digit}", slot);
    }

    /// <summary>Looks like the ninja that made it.</summary>
    public sealed class ObstacleFakeNinja : ObstacleMinion
    {
        protected override string FigureName => "ObstacleNinjaMinion";
        protected override string DieLabel => $"fake_die_{HPLabel}";
        protected override float Strength => (float)((FakeNinjaData)Data).fakeHp / Data.healthPoint;

        protected override void Draw(ObstacleData data)
        {
            base.Draw(data);
            PlayOnce($"create_fake_{HPLabel}");
        }
    }
}
