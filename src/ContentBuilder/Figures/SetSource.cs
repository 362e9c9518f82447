/*
 * Reads a set of pictures from its XML file into a list of frames and, when the frame rate is
 * above 0, a figure that plays them. The constructor does it all in one pass: each part becomes a
 * frame and a timed picture moment, plus an event moment if it names one. The first mistake is
 * thrown, so no half-read set remains.
 */
using static Engine.FigureData;

namespace ContentBuilder;

/// <summary>Pictures in an order, picked by number or label; with a frame rate it also plays as a figure of the same name.</summary>
public sealed class SetSource
{
    public const string Ending = ".set.xml";

    public string File { get; }
    public string Name { get; }
    public List<(PictureIndex.Frame Frame, int Line)> Frames { get; } = [];
    public FigureData? Figure { get; }

    public SetSource(string file)
    {
        File = file;
        Name = Path.GetFileName(file)[..^Ending.Length];
        var root = XmlPart.Load(file, "Set");
        if (root.Text("name") != Name)
            throw root.Mistake($"the set is called {root.Text("name")}, but its file {Name}");
        var (rate, plays, moments) = (root.Whole("framesPerSecond", 0), root.Whole("plays", 1), new List<Moment>());
        root.End();

        // A picture stays for whole frames of the game.
        var hold = rate > 0 ? (Time.FramesPerSecond + rate - 1) / rate * Time.FrameSeconds : 0;
        foreach (var part in root.Parts)
        {
            if (part.Name != "Frame")
                throw part.Mistake($"a set has <Frame>, no <{part.Name}>");
            // The count is taken before this frame is added, so the first starts at 0. The hold is
            // rounded up: with 60 game frames a second, a rate of 25 gives (60 + 24) / 25 = 3
            // frames.
            var (picture, at) = (part.Text("picture"), Frames.Count * hold);
            moments.Add(new(at, MomentKind.Picture, 0, picture));
            if (part.Find("event") is { } name)
                moments.Add(new(at, MomentKind.Event, -1, name));
            Frames.Add((new(part.Find("label") ?? picture, picture), part.Line));
            part.End();
        }
        if (Frames.Count == 0)
            throw root.Mistake("the set is empty");
        if (rate > 0)
        {
            Figure = new()
            {
                Name = Name,
                Parts = [new("frame", -1, Frames[0].Frame.Picture, "", 0, 0, 0, 1, 1, 0, 1, true)],
                Animations = [new("play", Frames.Count * hold, plays, [], [.. moments])],
            };
        }
    }
}
