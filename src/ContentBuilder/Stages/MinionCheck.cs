using Zemvora2;
using Zemvora2.InGame.Data.Obstacles;

namespace ContentBuilder;

/// <summary>Finds minions that have to be told where to go and are not. One that is made during play has no properties, so it is found as well.</summary>
static class MinionCheck
{
    const int FirstStep = CarpenterMinionData.DIRECTION_DELTA + (int)EDirection.TOP,
        LastStep = CarpenterMinionData.DIRECTION_DELTA + (int)EDirection.TL;
    const int FirstRun = (int)BullMinionData.EAttackDirection.TOP,
        LastRun = (int)BullMinionData.EAttackDirection.RIGHT;

    public static void Run(TextLine line, StageThing thing)
    {
        if (thing.Kind.Name == "bull_minion" && !AreWays(thing.Field("attackListRange"), FirstRun, LastRun))
            throw line.Mistake(
                "a bull needs its ways, such as attackListRange=4,2 (1 up, 2 down, 3 left, 4 right); so none can be made during play"
            );
        var walksByPattern = thing.Field("movingType") == $"{(int)MinionData.EMovingType.SPECIFIC}";
        if (walksByPattern && !AreWays(thing.Field("positions"), FirstStep, LastStep))
            throw line.Mistake(
                "this carpenter needs its ways, such as positions=1002,1004 (1000 up, clockwise to 1007)"
            );
    }

    static bool AreWays(string? list, int first, int last) =>
        list is not null && StageText.Ints(list).TrueForAll(way => way >= first && way <= last);
}
