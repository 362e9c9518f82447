using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A node of the scene: a name, a place in the tree, a local transform and behaviours.
/// y points up; z is depth, smaller is nearer. Local positions are stored values, never worked back from matrices.
/// </summary>
public sealed class SceneObject
{
    static readonly List<SceneObject> _dying = [];
    static readonly Matrix3x2 _identity = Matrix3x2.Identity;

    readonly List<SceneObject> _children = [];
    readonly List<Behaviour> _behaviours = [];
    Vector2 _place;
    float _depth;
    Vector2 _scale = Vector2.One;
    float _rotation;
    Vector2 _turn = Vector2.UnitX; // cosine and sine of it
    bool _activeSelf = true;
    Matrix3x2 _world;
    bool _worldKnown;

    /// <summary>A child has worked out its own place from this one's. Most objects have none, and their moves concern nobody else.</summary>
    bool _isKnownToChildren;

    /// <summary>
    /// Counts the changes to what hangs where, what is switched on and what is drawn before what: whatever was made from the
    /// tree holds until this moves on. Places, colours and pictures don't count.
    /// </summary>
    internal static int Revision { get; set; }

    /// <summary>Sets a value that decides what is drawn before what.</summary>
    internal static void Set<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        Revision++;
    }

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent is null)
            SceneManager.Adopt(this);
        else
            SetParent(parent, keepWorld: false);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Makes the object once more, for those that came from a layout.</summary>
    internal Func<SceneObject?, LayoutNodes, SceneObject>? Again { get; set; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Behaviour> Behaviours => _behaviours;

    // Walked every frame: the lists themselves give an enumerator without allocating one.
    internal List<SceneObject> ChildList => _children;
    internal List<Behaviour> BehaviourList => _behaviours;

    /// <summary>The scene whose end is this object's end; none for children and for objects kept for good.</summary>
    public Scene? Scene { get; internal set; }
    public bool IsDestroyed { get; private set; }

    /// <summary>The object's rectangle when it lies in a layout; none for plain objects.</summary>
    public Rect? Rect { get; private set; }

    public bool ActiveSelf => _activeSelf;
    public bool IsActive { get; private set; } = true;

    // --- place -----------------------------------------------------------

    public Vector3 Position
    {
        get => new(Position2, _depth);
        set => (Position2, Depth) = (new(value.X, value.Y), value.Z);
    }

    public Vector2 Position2
    {
        get => Rect is null ? _place : Rect.LocalPlace;
        set
        {
            if (Rect is not null)
                Rect.LocalPlace = value;
            else if (_place != value)
            {
                _place = value;
                Shifted();
            }
        }
    }

    public float Depth
    {
        get => _depth;
        set => Set(ref _depth, value);
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Rotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value)
                return;
            _rotation = value;
            var (sin, cos) = MathF.SinCos(value * MathF.PI / 180);
            _turn = new(cos, sin);
            Moved();
        }
    }
    public Vector2 Scale
    {
        get => _scale;
        set
        {
            if (_scale != value)
            {
                _scale = value;
                Moved();
            }
        }
    }

    public void SetScale(float scale) => Scale = new(scale, scale);

    public Vector3 WorldPosition
    {
        get => Parent is null ? Position : new(Vector2.Transform(Position2, Parent.World), WorldDepth);
        set
        {
            if (Parent is null)
            {
                Position = value;
                return;
            }
            Position = new(Parent.ToLocal(new(value.X, value.Y)), value.Z - Parent.WorldDepth);
        }
    }

    public Vector2 WorldPosition2
    {
        get => new(WorldPosition.X, WorldPosition.Y);
        set => WorldPosition = new(value, WorldDepth);
    }
    public float WorldDepth => _depth + (Parent?.WorldDepth ?? 0);

    /// <summary>From local to world space.</summary>
    public ref readonly Matrix3x2 World
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            if (!_worldKnown)
                WorkOutWorld();
            return ref _world;
        }
    }

    ref readonly Matrix3x2 ParentWorld => ref Parent is null ? ref _identity : ref Parent.World;

    void WorkOutWorld()
    {
        ref readonly var above = ref ParentWorld;
        var across = above.X * _turn.X + above.Y * _turn.Y;
        var up = above.Y * _turn.X - above.X * _turn.Y;
        _world.X = across * _scale.X;
        _world.Y = up * _scale.Y;
        _world.Z = Vector2.Transform(Position2, above);
        _worldKnown = true;
        Parent?._isKnownToChildren = true;
    }

    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(World, out var back) ? Vector2.Transform(world, back) : Vector2.Zero;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void Moved()
    {
        _worldKnown = false;
        if (_isKnownToChildren)
            TellChildrenOfMove();
    }

    /// <summary>The commonest move: turn and scale stay, so a known world needs only its new origin.</summary>
    void Shifted()
    {
        if (_worldKnown)
            _world.Z = Vector2.Transform(_place, ParentWorld);
        if (_isKnownToChildren)
            TellChildrenOfMove();
    }

    void TellChildrenOfMove()
    {
        _isKnownToChildren = false;
        foreach (var child in _children)
            child.Moved();
    }

    /// <summary>Gives the object a rectangle, with which it lies in its parent's.</summary>
    public Rect AddRect()
    {
        if (Rect is not null)
            return Rect;
        Rect = new Rect(this) { Anchored = Position2 };
        Revision++;
        Moved();
        return Rect;
    }

    // --- tree ------------------------------------------------------------

    /// <summary>Moves the object below another one, or to the top of the current scene.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent && parent is not null)
            return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this)
                throw new InvalidOperationException($"{Name} can't hang below itself");
        var (place, rotation, scale) = keepWorld ? (WorldPosition, WorldRotation, WorldScale) : default;
        Parent?._children.Remove(this);
        Scene?.Remove(this);
        Parent = parent;
        Revision++;
        if (parent is null)
            SceneManager.Adopt(this);
        else
            parent._children.Add(this);
        Moved();
        if (keepWorld)
        {
            WorldPosition = place;
            Rotation = rotation - (parent?.WorldRotation ?? 0);
            var above = parent?.WorldScale ?? Vector2.One;
            Scale = new(above.X == 0 ? scale.X : scale.X / above.X, above.Y == 0 ? scale.Y : scale.Y / above.Y);
        }
        SyncActive();
    }

    /// <summary>Makes it the last of its parent's children, which is drawn over the others.</summary>
    public void SetAsLastSibling()
    {
        if (Parent is null)
            return;
        Parent._children.Remove(this);
        Parent._children.Add(this);
        Revision++;
    }

    public float WorldRotation => _rotation + (Parent?.WorldRotation ?? 0);
    public Vector2 WorldScale => _scale * (Parent?.WorldScale ?? Vector2.One);

    /// <summary>The child at "a/b/c", or none.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var name in path.Split('/'))
        {
            at = at._children.Find(child => child.Name == name);
            if (at is null)
                return null;
        }
        return at;
    }

    /// <summary>This object and all below it, depth first.</summary>
    public IEnumerable<SceneObject> Tree()
    {
        yield return this;
        for (var i = 0; i < _children.Count; i++)
            foreach (var below in _children[i].Tree())
                yield return below;
    }

    // --- behaviours ------------------------------------------------------

    public T Add<T>()
        where T : Behaviour, new() => Add(new T());

    public T Add<T>(T behaviour)
        where T : Behaviour
    {
        behaviour.Object = this;
        _behaviours.Add(behaviour);
        if (IsActive)
            Create(behaviour);
        return behaviour;
    }

    public T? Get<T>()
        where T : class
    {
        foreach (var behaviour in _behaviours)
            if (behaviour is T found)
                return found;
        return null;
    }

    public T GetOrAdd<T>()
        where T : Behaviour, new() => Get<T>() ?? Add<T>();

    /// <summary>The first one on this object or below, depth first, switched off or not.</summary>
    public T? GetInChildren<T>()
        where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    public T? GetInParents<T>()
        where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    public IEnumerable<T> AllInChildren<T>()
        where T : class => Tree().SelectMany(below => below._behaviours).OfType<T>();

    static void Create(Behaviour behaviour)
    {
        if (!behaviour.IsCreated)
        {
            behaviour.IsCreated = true;
            try
            {
                behaviour.OnCreate();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{behaviour.GetType().Name} could not be created");
            }
        }
        behaviour.SyncListening();
    }

    // --- life ------------------------------------------------------------

    public void SetActive(bool active)
    {
        if (_activeSelf == active || IsDestroyed)
            return;
        _activeSelf = active;
        SyncActive();
    }

    void SyncActive()
    {
        var active = _activeSelf && !IsDestroyed && (Parent?.IsActive ?? true);
        if (active == IsActive)
            return;
        IsActive = active;
        Revision++;
        for (var i = 0; i < _behaviours.Count && IsActive == active; i++)
        {
            if (active)
                Create(_behaviours[i]);
            else
            {
                _behaviours[i].SyncListening();
                StepRunner.StopAll(_behaviours[i]);
            }
        }
        for (var i = 0; i < _children.Count; i++)
            _children[i].SyncActive();
    }

    /// <summary>Gone for everyone from now on; its behaviours hear of it at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        _dying.Add(this);
        MarkDestroyed();
    }

    void MarkDestroyed()
    {
        IsDestroyed = true;
        Revision++;
        foreach (var child in _children.ToArray())
            child.MarkDestroyed();
    }

    internal static void DestroyPending()
    {
        for (var i = 0; i < _dying.Count; i++)
        {
            var dying = _dying[i];
            dying.End();
            dying.Parent?._children.Remove(dying);
            dying.Scene?.Remove(dying);
        }
        _dying.Clear();
    }

    void End()
    {
        foreach (var child in _children.ToArray())
            child.End();
        foreach (var behaviour in _behaviours.ToArray())
        {
            StepRunner.StopAll(behaviour);
            behaviour.SyncListening();
            if (!behaviour.IsCreated)
                continue;
            behaviour.IsCreated = false;
            try
            {
                behaviour.OnDestroy();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{behaviour.GetType().Name} failed to end");
            }
        }
        IsActive = false;
    }

    public override string ToString() => Name;
}

public static class SceneObjects
{
    /// <summary>True when the object is there and not destroyed.</summary>
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this SceneObject? item) =>
        item is { IsDestroyed: false };

    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Behaviour? item) =>
        item is { IsAlive: true };
}
