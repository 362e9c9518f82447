using Zemvora2;

namespace KzmAgeGate.Core;

/// <summary>The colours of a button that can't be pressed yet (0) and of one that can (1).</summary>
public sealed class AgeGateUI_IndexableColors : IndexableColors;
