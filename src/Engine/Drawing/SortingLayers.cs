namespace Engine;

/// <summary>The named layers of the picture, from the back to the front. A new one is a new name in its place.</summary>
public static class SortingLayers
{
    static readonly string[] _names = ["Default", "InGame", "Popup", "Tutorial", "SystemPopup"];

    public static string Name(byte index) => _names[index];

    public static byte Index(string name)
    {
        var index = Array.IndexOf(_names, name);
        if (index >= 0)
            return (byte)index;
        Log.Warning($"There is no sorting layer '{name}'; there are: {string.Join(", ", _names)}");
        return 0;
    }
}
