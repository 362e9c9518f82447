namespace Zemvora2;

/// <summary>Effects of one class, kept by name to be used again. One that is switched off is free.</summary>
public sealed class EffectPool<T>(Func<SceneObject, T> attach)
    where T : Behaviour
{
    readonly Dictionary<string, List<T>> _byName = [];

    /// <summary>A free effect or a new one, switched off. isCache: always a new one, to fill the pool ahead of play.</summary>
    public T Get(string name, SceneObject? parent, bool isCache = false)
    {
        if (!_byName.TryGetValue(name, out var effects))
            _byName[name] = effects = [];
        if (!isCache && effects.Find(static effect => effect.IsAlive && !effect.Object.ActiveSelf) is { } free)
        {
            if (parent is not null)
                free.Object.SetParent(parent, keepWorld: false);
            return free;
        }
        var item = new SceneObject(name, parent);
        item.SetActive(false);
        effects.Add(attach(item));
        return effects[^1];
    }

    public void DestroyAll()
    {
        foreach (var effect in _byName.Values.SelectMany(static effects => effects))
        {
            effect.Object.SetActive(false);
            effect.Object.Destroy();
        }
        _byName.Clear();
    }
}
