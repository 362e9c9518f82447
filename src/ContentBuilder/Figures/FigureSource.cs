/*
 * Parses one figure file into a FigureData and a list of Uses for what it names elsewhere. The
 * constructor does it all: AddPart walks the tree of parts into the flat list _parts, then
 * ReadAnimation turns each animation into tracks, which are keyframes for a part and channel, and
 * moments, which happen at one time. Parts have to be complete first, because animations refer to
 * them by index. The first mistake throws, so an object that exists is a whole figure, though its
 * Uses are still to be checked by FigureFolder.
 */
using System.Text.RegularExpressions;
using static Engine.FigureData;

namespace ContentBuilder;

/// <summary>Reads a figure as a person wrote it: parts, and animations as values that lead from one to the next.</summary>
public sealed partial class FigureSource
{
    /// <summary>
    /// Slack in seconds for times at the very end: in an animation of 0.333 seconds a time of
    /// 0.3335 still passes.
    /// </summary>
    const float LastFrame = 1e-3f;

    /// <summary>Checks that need all other content: who speaks of it, and in which line.</summary>
    public readonly record struct Use(string Kind, string Name, string Animation, int Line);

    /// <summary>
    /// The attribute scale drives two channels, so scale and scaleX for one part in one animation
    /// collide in AddTracks.
    /// </summary>
    static readonly (string Name, Channel[] Channels)[] MoveAttributes =
    [
        ("x", [Channel.X]),
        ("y", [Channel.Y]),
        ("scale", [Channel.ScaleX, Channel.ScaleY]),
        ("scaleX", [Channel.ScaleX]),
        ("scaleY", [Channel.ScaleY]),
        ("rotation", [Channel.Rotation]),
        ("alpha", [Channel.Alpha]),
    ];

    /// <summary>
    /// The index in this list is what tracks, moments and children use to name a part; -1 means
    /// none, as for events and sounds.
    /// </summary>
    readonly List<Part> _parts = [];
    readonly List<Animation> _animations = [];

    public string File { get; }
    public FigureData Figure { get; }
    public List<Use> Uses { get; } = [];

    public FigureSource(string file)
    {
        File = file;
        var name = Path.GetFileNameWithoutExtension(file);
        var root = XmlPart.Load(file, "Figure");
        if (root.Text("name") != name)
            throw root.Mistake($"the figure is called {root.Text("name")}, but its file {name}");
        root.End();
        // Two passes, so that an animation may stand above the parts in the file.
        foreach (var part in root.Parts.Where(part => part.Name == "Part"))
            AddPart(part, -1);
        foreach (var part in root.Parts.Where(part => part.Name != "Part"))
            _animations.Add(
                part.Name == "Animation"
                    ? ReadAnimation(part)
                    : throw part.Mistake($"a figure has <Part> and <Animation>, no <{part.Name}>")
            );
        if (_animations.Count == 0)
            throw root.Mistake("the figure has no animation");
        Figure = new FigureData
        {
            Name = name,
            Parts = [.. _parts],
            Animations = [.. _animations],
        };
    }

    /// <summary>
    /// Adds the part before those below it, so a parent's index is smaller than its children's, as
    /// FigureSheet needs. A body with an arm that has a hand, then a head, gives body 0, arm 1,
    /// hand 2, head 3 with the parents -1, 0, 1, -1.
    /// </summary>
    void AddPart(XmlPart xml, int parent)
    {
        var name = xml.Text("name");
        if (_parts.Exists(part => part.Name == name))
            throw xml.Mistake($"there are two parts called {name}");
        var (picture, figure, scale) = (xml.Find("picture") ?? "", xml.Find("figure") ?? "", xml.Number("scale", 1));
        if (picture != "" && figure != "")
            throw xml.Mistake("a part shows a picture or a figure, not both");
        if (picture != "")
            Uses.Add(new("picture", picture, "", xml.Line));
        if (figure != "")
            Uses.Add(new("figure", figure, "", xml.Line));
        // The common scale is multiplied in: scale 2 with scaleX -1 gives -2 across and 2 up.
        _parts.Add(
            new(
                name,
                parent,
                picture,
                figure,
                xml.Number("x", 0),
                xml.Number("y", 0),
                xml.Number("z", 0),
                scale * xml.Number("scaleX", 1),
                scale * xml.Number("scaleY", 1),
                xml.Number("rotation", 0),
                xml.Number("alpha", 1),
                xml.Flag("visible", true)
            )
        );
        // Comes after the last attribute is read, as End reports those not yet asked for.
        xml.End();
        var self = _parts.Count - 1;
        foreach (var below in xml.Parts)
            AddPart(
                below.Name == "Part"
                    ? below
                    : throw below.Mistake($"below a part stand other parts, no <{below.Name}>"),
                self
            );
    }

    Animation ReadAnimation(XmlPart xml)
    {
        // An absent length becomes 0 and fails the next test; plays is 1 when absent, and
        // FigureSheet shows 0 as for ever.
        var (name, seconds, plays) = (xml.Text("name"), xml.Number("seconds", 0), xml.Whole("plays", 1));
        if (seconds <= 0)
            throw xml.Mistake("<Animation> needs its length in seconds");
        if (_animations.Exists(animation => animation.Name == name))
            throw xml.Mistake($"there are two animations called {name}");
        xml.End();
        var (tracks, moments) = (new List<Track>(), new List<Moment>());
        foreach (var line in xml.Parts)
        {
            switch (line.Name)
            {
                case "Move":
                    AddTracks(line, seconds, tracks);
                    break;
                case "Show":
                    AddShow(line, seconds, moments);
                    break;
                case "Event":
                    moments.Add(new(At(line, seconds), MomentKind.Event, -1, line.Find("name") ?? "frameEvent"));
                    break;
                case "Sound":
                    var sound = line.Text("name");
                    moments.Add(new(At(line, seconds), MomentKind.Sound, -1, sound));
                    Uses.Add(new("sound", sound, "", line.Line));
                    break;
                case "Play":
                    var part = PartOf(line);
                    if (_parts[part].Figure == "")
                        throw line.Mistake($"{_parts[part].Name} is no figure that could play something");
                    moments.Add(new(At(line, seconds), MomentKind.Play, part, line.Text("animation")));
                    // AddPart noted the figure without an animation; this use lets FigureFolder
                    // check that the figure has the one to play.
                    Uses.Add(new("figure", _parts[part].Figure, line.Text("animation"), line.Line));
                    break;
                default:
                    throw line.Mistake(
                        $"an animation has <Move>, <Show>, <Play>, <Event> and <Sound>, no <{line.Name}>"
                    );
            }
            line.End();
        }
        // OrderBy is stable, so moments at the same time keep the order of the file, and the later
        // one wins in FigureSheet.
        return new(name, seconds, plays, [.. tracks], [.. moments.OrderBy(moment => moment.Time)]);
    }

    int PartOf(XmlPart line)
    {
        var name = line.Text("part");
        var part = _parts.FindIndex(part => part.Name == name);
        return part >= 0
            ? part
            : throw line.Mistake(
                $"the figure has no part {name}{Spelling.Hint(name, _parts.Select(part => part.Name))}"
            );
    }

    static float At(XmlPart line, float seconds)
    {
        var at = line.Number("at", 0);
        return at >= 0 && at <= seconds + LastFrame
            ? at
            : throw line.Mistake($"at=\"{at}\" lies outside the animation's {seconds} seconds");
    }

    void AddShow(XmlPart line, float seconds, List<Moment> moments)
    {
        // The attribute visible is read as text first, because Flag alone cannot tell an absent
        // attribute from its default.
        var (part, at, picture, visible) = (
            PartOf(line),
            At(line, seconds),
            line.Find("picture"),
            line.Find("visible")
        );
        if (picture is null && visible is null)
            throw line.Mistake("<Show> needs a picture, or visible");
        if (picture is not null)
        {
            if (_parts[part].Picture == "")
                throw line.Mistake($"{_parts[part].Name} has no picture that could change");
            moments.Add(new(at, MomentKind.Picture, part, picture));
            Uses.Add(new("picture", picture, "", line.Line));
        }
        if (visible is not null)
            moments.Add(new(at, line.Flag("visible", true) ? MomentKind.Show : MomentKind.Hide, part, ""));
    }

    void AddTracks(XmlPart line, float seconds, List<Track> tracks)
    {
        var part = PartOf(line);
        var ease = EaseOf(line, line.Find("ease") ?? "inOutSine");
        var found = false;
        foreach (var (name, channels) in MoveAttributes)
        {
            if (line.Find(name) is not { } values)
                continue;
            found = true;
            var keys = ReadKeys(line, name, values, seconds, ease);
            foreach (var channel in channels)
            {
                // The list holds the tracks read so far in this animation, so a second Move for
                // the same part and channel is found too.
                if (tracks.Exists(track => track.Part == part && track.Channel == channel))
                    throw line.Mistake($"{name} of {_parts[part].Name} is moved twice");
                tracks.Add(new(part, channel, keys));
            }
        }
        if (!found)
            throw line.Mistake(
                $"<Move> needs one of {string.Join(", ", MoveAttributes.Select(attribute => attribute.Name))}"
            );
    }

    static Ease EaseOf(XmlPart line, string name) =>
        Eases.Find(name) ?? throw line.Mistake($"there is no ease {name}{Spelling.Hint(name, Eases.Names)}");

    /// <summary>"0 → 9 at 0.12 → 10 outBack": a value, when it is reached, and how. Without a time the values spread evenly, the first at the start and the last at the end.</summary>
    static Keyframe[] ReadKeys(XmlPart line, string attribute, string values, float seconds, Ease ease)
    {
        var steps = values.Split(["→", "->"], StringSplitOptions.TrimEntries);
        var (times, keys) = (new float?[steps.Length], new Keyframe[steps.Length]);
        for (var i = 0; i < steps.Length; i++)
        {
            if (Step().Match(steps[i]) is not { Success: true } step)
                throw line.Mistake(
                    $"{attribute}: \"{steps[i]}\" is no value; write for example \"0 → 1.2 at 0.1 → 1\""
                );
            // A step such as 9 at 0.12 sets its time; the others stay null and are filled in
            // below.
            if (step.Groups[2].Success)
                times[i] = line.Number(attribute, step.Groups[2].Value);
            keys[i] = new(
                0,
                line.Number(attribute, step.Groups[1].Value),
                step.Groups[3].Success ? EaseOf(line, step.Groups[3].Value) : ease
            );
        }
        // Both ends get a time here, which the filling below relies on to find a next one. A
        // single value without a time becomes one key at 0.
        times[0] ??= 0;
        if (steps.Length > 1)
            times[^1] ??= seconds;
        for (var i = 0; i < steps.Length; i++)
        {
            var next = i;
            while (times[next] is null)
                next++;
            // Spreads the gap evenly up to the next given time. Four values over 0.9 seconds: for
            // i = 1 next is 3, so 0 + 0.9 / 3 = 0.3; for i = 2 it is 0.3 + 0.6 / 2 = 0.6.
            times[i] ??= times[i - 1] + (times[next] - times[i - 1]) / (next - i + 1);
            // Equal neighbours pass; a step back in time fails, and so does one past the end.
            if (times[i] > seconds + LastFrame || (i > 0 && times[i] < times[i - 1]))
                throw line.Mistake(
                    $"{attribute}: the times must not go back, and end with the animation's {seconds} seconds"
                );
            keys[i] = keys[i] with { Time = times[i]!.Value };
        }
        return keys;
    }

    /// <summary>
    /// Group 1 is the value with an optional sign, group 2 the time after "at", group 3 the name of
    /// the ease. Digits and points are matched loosely: 1.2.3 gets through here and fails in
    /// Number.
    /// </summary>
    [GeneratedRegex(@"^([-+]?[0-9.]+)(?:\s+at\s+([0-9.]+))?(?:\s+([A-Za-z]+))?$")]
    private static partial Regex Step();
}
