/*
 * Hands out the board's effects and takes them back for reuse. Bone, sprite, spine and text
 * effects sit in pools keyed by name, and leave them switched off for the caller to start. Effects
 * that play a state share one list instead: Create restarts a free entry of the same path or
 * builds one, and both ways end in Start. ReturnPool puts such an effect away and then calls its
 * callback, while DestroyEffect drops it without a call. DestroyAll empties the list and the four
 * pools.
 */
using Zemvora2.Common;

namespace Zemvora2;

/// <summary>Keeps the board's effects for reuse. A name that the content lacks gives a stand-in, so that whoever waits for it goes on.</summary>
public sealed class EffectResourceLoader
{
    public delegate void Callback();
    public delegate void OnEvent();

    const string MainMark = "(main)";

    /// <summary>
    /// Holds playing and free effects together; isPlay tells them apart, so an effect stays listed
    /// when it is returned.
    /// </summary>
    readonly List<EffectAnimation> _effectList = [];
    readonly EffectPool<DragonBonesAnimation> _boneEffectList = new(WithFigure<DragonBonesAnimation>);
    readonly EffectPool<SpriteAnimation> _spriteAnimationList = new(WithFigure<SpriteAnimation>);
    readonly EffectPool<TextEffect> _textEffectList = new(static item => item.Add<TextEffect>());
    readonly EffectPool<SimpleSpine> _spineEffectList = new(WithFigure<SimpleSpine>);

    public static EffectResourceLoader it => SingletonController.Get<EffectResourceLoader>();

    /// <summary>Gives an object the figure of its name and a player for it.</summary>
    public static T WithFigure<T>(SceneObject item)
        where T : Behaviour, new()
    {
        // The object's name is also the source of the figure, so the name asked of a pool picks
        // what is drawn. GetSpriteAnimation counts on finding this figure on the same object.
        item.Add(new Figure { Source = item.Name, SortingOrder = GameEffectController.EffectOrder });
        return item.Add<T>();
    }

    /// <summary>
    /// The effect counts as free until it is switched on: two calls for one name before that give
    /// the same object, unless isCache is true.
    /// </summary>
    public DragonBonesAnimation GetBoneEffect(string inName, SceneObject parent, bool isCache = false) =>
        _boneEffectList.Get(inName, parent, isCache);

    public SpriteAnimation GetSpriteAnimation(string inName, SceneObject parent, bool isCache = false)
    {
        // A figure without data is only logged, and only if there are figure names at all; the
        // film is returned either way.
        var film = _spriteAnimationList.Get(inName, parent, isCache);
        if (film.Get<Figure>()!.Data is null && Assets.FigureNames.Any())
            Log.Error($"[ EffectResourceLoader ] GetSpriteAnimation detected error.\n{Environment.StackTrace}");
        return film;
    }

    /// <summary>
    /// Without a parent to pass on, a reused effect stays under the one it has.
    /// </summary>
    public SimpleSpine GetSpineEffect(string inName, bool isCache = false) =>
        _spineEffectList.Get(inName, null, isCache);

    public TextEffect GetTextEffect(string inName, SceneObject parent, bool isPrepareStep = false) =>
        _textEffectList.Get(inName, parent, isPrepareStep);

    // --- effects that play a state -----------------------------------------------

    /// <summary>How an effect is to play. A negative angle leaves it unturned; "(main)" in the state makes it publish its angle.</summary>
    public readonly record struct Request(
        string PrefabPath,
        SceneObject Parent,
        string StateName,
        Vector3 Position,
        int LoopCount = 1,
        bool IsXFlip = false,
        int RotateDegree = -1,
        float Speed = 1,
        Callback? Callback = null,
        OnEvent? OnEvent = null
    );

    public void Create(Request request)
    {
        if (!GetFromPool(request))
            CreateEffect(request);
    }

    /// <summary>Starts a free effect again; it keeps its parent and its number of loops.</summary>
    public bool GetFromPool(Request request)
    {
        // Dead effects can still be in the list, as only DestroyEffects sweeps them out, so they
        // are passed over here.
        var free = _effectList.Find(effect =>
            effect.IsAlive && !effect.isPlay && effect.prefabPath == request.PrefabPath
        );
        if (free is not null)
            Start(free, request);
        return free is not null;
    }

    public EffectAnimation CreateEffect(Request request)
    {
        // The path must be set, since GetFromPool and DestroyEffects find an effect by it.
        var effect = WithFigure<EffectAnimation>(new(request.PrefabPath, request.Parent));
        (effect.prefabPath, effect.maxLoopCount) = (request.PrefabPath, request.LoopCount);
        Start(effect, request);
        AddEffect(effect);
        return effect;
    }

    static void Start(EffectAnimation effect, Request request)
    {
        // The mark is read before it is cut out: "hit(main)" sets isMain and plays "hit".
        effect.isMain = request.StateName.Contains(MainMark);
        effect.SetStateName(request.StateName.Replace(MainMark, ""), request.Speed);
        effect.Object.Position = request.Position;
        (effect.callback, effect.onEvent) = (request.Callback, request.OnEvent);
        // Zero counts as an angle and is written; 450 becomes 90.
        effect.isRotate = request.RotateDegree >= 0;
        if (effect.isRotate)
            effect.Object.Rotation = effect.zRotation = request.RotateDegree % 360;
        if (request.IsXFlip)
            effect.Object.Scale = new(-1, 1);
    }

    public void AddEffect(EffectAnimation effect) => _effectList.Add(effect);

    public void ReturnPool(EffectAnimation effect)
    {
        // Put away first: the callback may ask for the same effect again.
        var callback = effect.callback;
        // The field is emptied so that a second return calls nothing. If the callback starts this
        // same effect again, the new callback set by Start is kept.
        effect.callback = null;
        effect.Clear();
        effect.Object.SetActive(false);
        callback?.Invoke();
    }

    /// <summary>Takes back every effect of that name.</summary>
    public void DestroyEffects(string prefabPath)
    {
        // Dead effects go first, so that the loop does not put away destroyed objects. The count
        // is taken beforehand because a callback may create effects: those are added behind it and
        // are not taken back in this pass.
        _effectList.RemoveAll(static effect => !effect.IsAlive);
        for (int i = 0, count = _effectList.Count; i < count; i++)
            if (_effectList[i].prefabPath == prefabPath)
                ReturnPool(_effectList[i]);
    }

    public void DestroyEffect(EffectAnimation effect)
    {
        (effect.callback, effect.onEvent) = (null, null);
        _effectList.Remove(effect);
        effect.Object.Destroy();
    }

    public void DestroyAll()
    {
        // Each pass removes the effect it destroys, so the list shrinks to nothing; a foreach
        // would fail on the changed list.
        while (_effectList.Count > 0)
            DestroyEffect(_effectList[^1]);
        _boneEffectList.DestroyAll();
        _spriteAnimationList.DestroyAll();
        _spineEffectList.DestroyAll();
        _textEffectList.DestroyAll();
    }
}
