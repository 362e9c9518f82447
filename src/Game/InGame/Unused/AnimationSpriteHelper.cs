namespace Zemvora2;

/// <summary>Lets an animation pick the picture of its object by a number.</summary>
public sealed class AnimationSpriteHelper : Behaviour
{
    public IReadOnlyList<Sprite> changeSpriteList { get; set; } = [];
    public float index { get; set; }

    protected override void OnEnable() => ChangeSprite(index);

    protected override void OnLateFrame() => ChangeSprite(index);

    public void ChangeSprite(float number)
    {
        if (number >= 0 && number < changeSpriteList.Count)
            Get<SpriteView>()?.Sprite = changeSpriteList[(int)number];
    }
}
