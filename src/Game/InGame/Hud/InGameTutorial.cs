namespace Zemvora2;

/// <summary>Leads through the first moves of a stage.</summary>
public sealed class InGameTutorial : Behaviour
{
    public bool IS_RUNNING => false;

    public void Next() { }

    /// <summary>Whether the current step wants this swap.</summary>
    public bool AcceptSwap(int source, int destination) => true;

    /// <summary>The block that the current step wants to come next.</summary>
    public BlockData? NextNewBlock() => null;
}
