using System.Reflection;

namespace Engine;

/// <summary>The behaviours that hear something each frame, in the order in which they were switched on.</summary>
static class FrameList
{
    [Flags]
    enum Wants
    {
        Nothing = 0,
        Frame = 1,
        Late = 2,
        Start = 4,
        App = 8,
    }

    static readonly Dictionary<Type, Wants> _wants = [];
    static readonly List<Behaviour?> _app = [],
        _frame = [],
        _late = [],
        _starting = [];

    static Wants WantsOf(Type type)
    {
        if (_wants.TryGetValue(type, out var wants))
            return wants;
        if (Overrides(nameof(Behaviour.OnFrame)))
            wants |= Wants.Frame;
        if (Overrides(nameof(Behaviour.OnLateFrame)))
            wants |= Wants.Late;
        if (Overrides(nameof(Behaviour.OnStart)))
            wants |= Wants.Start;
        if (Overrides(nameof(Behaviour.OnAway), typeof(bool)) || Overrides(nameof(Behaviour.OnQuit)))
            wants |= Wants.App;
        return _wants[type] = wants;

        bool Overrides(string name, params Type[] arguments) =>
            type.GetMethod(
                name,
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic,
                arguments
            )!.DeclaringType != typeof(Behaviour);
    }

    public static void Add(Behaviour behaviour)
    {
        var wants = WantsOf(behaviour.GetType());
        if (wants.HasFlag(Wants.App))
            _app.Add(behaviour);
        if (wants.HasFlag(Wants.Start) && !behaviour.HasStarted)
            _starting.Add(behaviour);
        if (wants.HasFlag(Wants.Frame))
            _frame.Add(behaviour);
        if (wants.HasFlag(Wants.Late))
            _late.Add(behaviour);
    }

    /// <summary>Leaves a hole, since the lists may be walked right now; holes are closed after the walk.</summary>
    public static void Remove(Behaviour behaviour)
    {
        if (WantsOf(behaviour.GetType()) == Wants.Nothing)
            return;
        foreach (var list in (ReadOnlySpan<List<Behaviour?>>)[_app, _frame, _late, _starting])
        {
            var index = list.IndexOf(behaviour);
            if (index >= 0)
                list[index] = null;
        }
    }

    public static void Run(bool late)
    {
        if (!late)
            StartNew();
        var list = late ? _late : _frame;
        for (int i = 0, count = list.Count; i < count; i++)
        {
            var behaviour = list[i];
            if (behaviour is null || behaviour.Object.IsDestroyed)
                continue;
            try
            {
                if (late)
                    behaviour.OnLateFrame();
                else
                    behaviour.OnFrame();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{behaviour.GetType().Name} failed in its frame");
            }
        }
        list.RemoveAll(static behaviour => behaviour is null);
        if (late)
            _app.RemoveAll(static behaviour => behaviour is null);
    }

    static void StartNew()
    {
        for (var i = 0; i < _starting.Count; i++)
        {
            if (_starting[i] is not { HasStarted: false } behaviour)
                continue;
            behaviour.HasStarted = true;
            try
            {
                behaviour.OnStart();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{behaviour.GetType().Name} failed to start");
            }
        }
        _starting.Clear();
    }

    /// <summary>Tells everyone who listens for the window or the end.</summary>
    public static void ForEach(Action<Behaviour> call)
    {
        foreach (var behaviour in _app.ToArray())
        {
            if (behaviour is null)
                continue;
            try
            {
                call(behaviour);
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{behaviour.GetType().Name} failed");
            }
        }
    }
}
