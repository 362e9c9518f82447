namespace Engine;

/// <summary>A picture that fills its rectangle.</summary>
public sealed class Image : Drawable
{
    public Sprite? Sprite { get; set; }
    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    public bool KeepsAspect { get; set; }
    public bool IsGrey { get; set; }
    /// <summary>Stops touches from reaching what lies behind.</summary>
    public bool TakesTouches { get; set; }

    /// <summary>Makes the rectangle as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not null) Object.AddRect().Size = Sprite.Size;
    }
}
