namespace ContentBuilder;

/// <summary>Finds minions that have to be told where to go and are not. One that is made during play has no properties, so it is found as well.</summary>
static class MinionCheck
{
    // The codes of a bull's four ways, and of a carpenter's eight.
    const int FirstRun = 1,
        LastRun = 4;
    const int FirstStep = 1000,
        LastStep = 1007;

    public static void Run(TextLine line, StageThing thing)
    {
        if (thing.Kind.Name == "bull_minion" && !AreWays(thing.Field("attackListRange"), FirstRun, LastRun))
            throw line.Mistake(
                "a bull needs its ways, such as attackListRange=4,2 (1 up, 2 down, 3 left, 4 right); so none can be made during play"
            );
        var walksByPattern = thing.Field("movingType") == "1";
        if (walksByPattern && !AreWays(thing.Field("positions"), FirstStep, LastStep))
            throw line.Mistake(
                "this carpenter needs its ways, such as positions=1002,1004 (1000 up, clockwise to 1007)"
            );
    }

    static bool AreWays(string? list, int first, int last) =>
        list is not null && list.Split(',').All(code => int.TryParse(code, out var way) && way >= first && way <= last);
}
