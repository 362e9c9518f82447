/*
 * A minion without fields of its own; MinionData gives it health and export.
 */
namespace Zemvora2.InGame.Data.Obstacles;

public sealed class FrogMinionData : MinionData
{
    public FrogMinionData() { }

    public FrogMinionData(FrogMinionData source)
        : base(source) { }
}
