namespace Engine;

/// <summary>What the builder makes of a figure's source: parts in drawing order and the animations that move them.</summary>
public sealed class FigureData
{
    public enum Channel : byte
    {
        X,
        Y,
        ScaleX,
        ScaleY,
        Rotation,
        Alpha,
    }

    public enum MomentKind : byte
    {
        Event,
        Sound,
        Picture,
        Show,
        Hide,
        Play,
    }

    /// <summary>A part hangs below another one, or below the figure itself when <see cref="Parent"/> is -1. It shows a picture, a child figure or nothing of its own.</summary>
    public sealed record Part(
        string Name,
        int Parent,
        string Picture,
        string Figure,
        float X,
        float Y,
        float Z,
        float ScaleX,
        float ScaleY,
        float Rotation,
        float Alpha,
        bool IsVisible
    );

    /// <summary>Places and turns are added to the part's own, scales multiply it, alpha replaces it.</summary>
    public sealed record Track(int Part, Channel Channel, Keyframe[] Keys)
    {
        public float ValueAt(float time)
        {
            var next = 0;
            while (next < Keys.Length && Keys[next].Time <= time)
                next++;
            if (next == 0)
                return Keys[0].Value;
            if (next == Keys.Length)
                return Keys[^1].Value;
            var (from, to) = (Keys[next - 1], Keys[next]);
            return from.Value + (to.Value - from.Value) * to.Ease((time - from.Time) / (to.Time - from.Time));
        }
    }

    /// <summary>The ease leads from the key before to this one.</summary>
    public readonly record struct Keyframe(float Time, float Value, Ease Ease);

    /// <summary>Something that happens at a time: an event or sound of that name, another picture or label on a part.</summary>
    public readonly record struct Moment(float Time, MomentKind Kind, int Part, string Text);

    /// <summary>Plays 0 goes on for ever.</summary>
    public sealed record Animation(string Name, float Seconds, int Plays, Track[] Tracks, Moment[] Moments);

    public required string Name { get; init; }
    public required Part[] Parts { get; init; }
    public required Animation[] Animations { get; init; }

    public Animation? Find(string animation)
    {
        foreach (var known in Animations)
            if (known.Name == animation)
                return known;
        return null;
    }

    public void Write(BinaryWriter to)
    {
        to.Write(Parts.Length);
        foreach (var part in Parts)
        {
            to.Write(part.Name);
            to.Write(part.Parent);
            to.Write(part.Picture);
            to.Write(part.Figure);
            to.Write(part.X);
            to.Write(part.Y);
            to.Write(part.Z);
            to.Write(part.ScaleX);
            to.Write(part.ScaleY);
            to.Write(part.Rotation);
            to.Write(part.Alpha);
            to.Write(part.IsVisible);
        }
        to.Write(Animations.Length);
        foreach (var animation in Animations)
        {
            to.Write(animation.Name);
            to.Write(animation.Seconds);
            to.Write(animation.Plays);
            to.Write(animation.Tracks.Length);
            foreach (var track in animation.Tracks)
            {
                to.Write(track.Part);
                to.Write((byte)track.Channel);
                to.Write(track.Keys.Length);
                foreach (var key in track.Keys)
                {
                    to.Write(key.Time);
                    to.Write(key.Value);
                    to.Write(Eases.NameOf(key.Ease));
                }
            }
            to.Write(animation.Moments.Length);
            foreach (var moment in animation.Moments)
            {
                to.Write(moment.Time);
                to.Write((byte)moment.Kind);
                to.Write(moment.Part);
                to.Write(moment.Text);
            }
        }
    }

    public static FigureData Read(string name, byte[] file)
    {
        using var from = new BinaryReader(new MemoryStream(file));
        var figure = new FigureData
        {
            Name = name,
            Parts = List(
                from,
                static from => new Part(
                    from.ReadString(),
                    from.ReadInt32(),
                    from.ReadString(),
                    from.ReadString(),
                    from.ReadSingle(),
                    from.ReadSingle(),
                    from.ReadSingle(),
                    from.ReadSingle(),
                    from.ReadSingle(),
                    from.ReadSingle(),
                    from.ReadSingle(),
                    from.ReadBoolean()
                )
            ),
            Animations = List(
                from,
                static from => new Animation(
                    from.ReadString(),
                    from.ReadSingle(),
                    from.ReadInt32(),
                    List(
                        from,
                        static from => new Track(
                            from.ReadInt32(),
                            (Channel)from.ReadByte(),
                            List(
                                from,
                                static from => new Keyframe(
                                    from.ReadSingle(),
                                    from.ReadSingle(),
                                    Eases.Find(from.ReadString()) ?? Eases.Linear
                                )
                            )
                        )
                    ),
                    List(
                        from,
                        static from => new Moment(
                            from.ReadSingle(),
                            (MomentKind)from.ReadByte(),
                            from.ReadInt32(),
                            from.ReadString()
                        )
                    )
                )
            ),
        };
        var parts = figure.Parts.Length;
        if (
            figure.Parts.Index().Any(part => part.Item.Parent >= part.Index)
            || figure.Animations.Any(animation =>
                animation.Tracks.Any(track => (uint)track.Part >= parts || track.Keys.Length == 0)
                || animation.Moments.Any(moment => moment.Part >= parts)
            )
        )
            throw new InvalidDataException("it speaks of parts that it doesn't have");
        return figure;
    }

    static T[] List<T>(BinaryReader from, Func<BinaryReader, T> read)
    {
        var count = from.ReadInt32();
        if (count < 0 || count > from.BaseStream.Length)
            throw new InvalidDataException("a list in it has an impossible length");
        var list = new T[count];
        for (var i = 0; i < count; i++)
            list[i] = read(from);
        return list;
    }
}
