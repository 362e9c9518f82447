namespace Zemvora2;

/// <summary>A ball that is in play: it matches by its colour, and its condition value is its number.</summary>
public sealed class BlockBilliardBall : Block
{
    public override void Draw(BlockData record)
    {
        base.Draw(record);
        Refresh();
    }

    public void Refresh()
    {
        SetNum();
        ChangeType();
    }

    public void SetNum()
    {
        View?.PlayAtSlot($"n{ConditionValue}_", "number_inactive");
        View?.PlayAtSlot($"n{ConditionValue}_", "number_active");
    }

    /// <summary>Shows its colour.</summary>
    public void ChangeType() => View?.PlayAtSlot(CharacterType.ToString().ToLowerInvariant(), "ball_active");

    /// <summary>The grey ball takes its colour.</summary>
    public void DisplayTransformAnimation(Action done)
    {
        GotoAndPlay("transform", Rest);

        void Rest()
        {
            GotoAndPlay("idle");
            done();
        }
    }
}
