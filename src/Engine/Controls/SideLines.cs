using System.Numerics;

namespace Engine;

/// <summary>Draws a line from each side of the node up to its text, as headings have them.</summary>
[Control("Lines", Key = "sideLines")]
public sealed class SideLines : Behaviour
{
    /// <summary>Shorter ones look like stains.</summary>
    const float LeastLength = 30;

    float _room = -1;

    [Word("sideLines")]
    public Sprite? Sprite { get; set; }

    /// <summary>Between line and text.</summary>
    [Word("sideGap")]
    public float Gap { get; set; } = 17;

    protected internal override void OnCreate()
    {
        foreach (var side in (ReadOnlySpan<float>)[0, 1])
        {
            var line = new SceneObject("Line", Object);
            line.Add(new Image { Sprite = Sprite });
            var rect = line.AddRect();
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(side, 0.5f);
        }
    }

    protected internal override void OnLateFrame()
    {
        var room = (Object.Rect!.Width - Get<Label>()!.PreferredSize.X) / 2 - Gap;
        if (room == _room)
            return;
        _room = room;
        foreach (var child in Object.ChildList)
        {
            if (child.Name != "Line")
                continue;
            child.SetActive(room >= LeastLength);
            child.Rect!.Size = new(Math.Max(0, room), Sprite?.Size.Y ?? 3);
        }
    }
}
