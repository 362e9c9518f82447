/*
 * Stops a stage with a mistake if lightning is on offer there but its colour is taken by ghosts or
 * lies beyond the stage's number of colours. A stage that disables the booster passes unchecked.
 */
namespace ContentBuilder;

/// <summary>Finds boosters that could be bought for a stage in which they do nothing.</summary>
static class BoosterCheck
{
    const int Lightning = 6,
        LightningColour = 4; // ketrab, whose blocks come as lightning

    public static void Run(StageSource stage)
    {
        if (IsDisabled(stage, Lightning))
            return;
        var colour = StageKinds.Toys[LightningColour];
        if (stage.Rules["qep"].FirstOrDefault() is { } ghosts && ghosts.Words.Contains(colour))
            throw ghosts.Mistake(
                $"lightning comes in place of {colour}, and here the ghosts do; take another colour or write: disable {Lightning}"
            );
        if (stage.Colours < LightningColour)
            throw stage
                .Rules["colours"]
                .First()
                .Mistake($"lightning comes in place of {colour}, which this stage lacks; write: disable {Lightning}");
    }

    /// <summary>
    /// Splitting at commas too makes "disable 5,6" and "disable 5, 6" both match 6; the empty word
    /// in the second matches nothing.
    /// </summary>
    static bool IsDisabled(StageSource stage, int booster) =>
        stage
            .Rules["disable"]
            .SelectMany(static line => line.Text.Split(' ', ','))
            .Any(word => word == "all" || word == $"{booster}");
}
