namespace Zemvora2;

/// <summary>Plays states on the figure of its object and hears the moments that their animations mark by name.</summary>
public abstract class ClipListener : Behaviour
{
    Figure? _animator;

    /// <summary>The figure of its own object, unless it was handed another.</summary>
    protected Figure? Animator
    {
        get => _animator ?? (Animator = Get<Figure>());
        set
        {
            _animator?.Event -= Hear;
            _animator = value;
            _animator?.Event += Hear;
        }
    }

    protected virtual void OnClipEvent(string name) { }

    void Hear(Figure _, string name) => OnClipEvent(name);
}
