namespace KZMFramework;

/// <summary>Marks around work worth measuring. No build of the game records them; speed is measured in tests/Bench.</summary>
public static class KZMProfiler
{
    public static void Begin(string msg) { }

    public static void End() { }
}
