namespace Zemvora2;

/// <summary>The toast: a line in a bar that slides down from the top edge, stays a while and slides back.</summary>
public sealed partial class TopIndicatorManager : KzmUI
{
}
