using ServerStatics;

namespace Zemvora2;

/// <summary>The game's tables as the server last delivered them.</summary>
public sealed partial class Statics
{
    public static Statics Instance { get; } = new();

    public LocaleUrl? locale { get; set; } = new();
}
