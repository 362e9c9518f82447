/*
 * Renders a figure to a PNG with one row for each animation and ten cells a row. Draw first lets
 * Collect flatten each moment into a list of pictures with place and opacity, then derives one
 * zoom from all of them, and at last paints the cells with Paint. Collect calls itself for figures
 * inside figures. Figure and Load find things by name below sources and keep them in dictionaries
 * for the life of the object, so a second Draw does not see later changes to them.
 */
using SkiaSharp;
using static Engine.FigureData;

namespace ContentBuilder;

/// <summary>Draws a figure without the game: a strip of moments for each animation, with the middle of the figure marked.</summary>
public sealed class FigureSheet(string sources, Cache cache)
{
    const int Moments = 10,
        CellPixels = 180;

    /// <summary>
    /// One picture at one moment: Place leads from the part's own space to that of the outermost
    /// figure, and Alpha already includes the parts above.
    /// </summary>
    readonly record struct Shown(Picture Picture, Matrix3x2 Place, float Alpha);

    /// <summary>
    /// Picture names have to be unique below art, whatever their folder: ToDictionary throws on a
    /// repeated key.
    /// </summary>
    readonly Dictionary<string, string> _pictures = Files
        .Below(Path.Combine(sources, "art"), ".svg")
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file));
    readonly Dictionary<string, Picture> _loaded = [];
    readonly Dictionary<string, FigureData> _figures = [];

    public byte[] Draw(string name)
    {
        var figure = Figure(name);
        var strips = figure
            .Animations.Select(animation =>
                (
                    animation,
                    cells: Enumerable
                        .Range(0, Moments)
                        .Select(i =>
                        {
                            var shown = new List<Shown>();
                            // Dividing by 9 puts the first cell at 0 and the last at the very end:
                            // 1.8 seconds give a cell every 0.2.
                            Collect(
                                figure,
                                animation,
                                animation.Seconds * i / (Moments - 1),
                                Matrix3x2.Identity,
                                1,
                                shown
                            );
                            return shown;
                        })
                        .ToArray()
                )
            )
            .ToArray();

        // One scale for all, so that sizes can be compared.
        var reach = 10f;
        foreach (
            var shown in strips
                .SelectMany(strip => strip.cells)
                .SelectMany(cell => cell)
                .Where(shown => shown.Alpha > 0.02f)
        )
        foreach (var corner in new[] { new Vector2(0, 0), new(1, 0), new(0, 1), new(1, 1) })
        {
            // The pivot is a fraction of the size, so the corners run from -Pivot * Size to (1 -
            // Pivot) * Size around the part's origin.
            var at = Vector2.Transform((corner - shown.Picture.Pivot) * shown.Picture.Size, shown.Place);
            reach = Math.Max(reach, Math.Max(Math.Abs(at.X), Math.Abs(at.Y)));
        }
        // Half a cell is 90 pixels: a reach of 300 gives 0.3, one of 45 or less the limit of 2.
        // Beyond 600 the zoom stays at 0.15 and the clip of the cell cuts off the rest.
        var zoom = Math.Min(2, CellPixels / 2f / Math.Min(reach, 600));

        using var surface = SKSurface.Create(new SKImageInfo(Moments * CellPixels, strips.Length * (CellPixels + 24)));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(0x5B, 0x77, 0x8F));
        using var text = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = new SKFont(
            Files.Below(Path.Combine(sources, "fonts"), ".ttf").Select(SKTypeface.FromFile).FirstOrDefault()
                ?? SKTypeface.Default,
            15
        );
        using var line = new SKPaint { Color = new SKColor(255, 255, 255, 50), IsStroke = true };
        for (var row = 0; row < strips.Length; row++)
        {
            var (animation, cells) = strips[row];
            var top = row * (CellPixels + 24);
            var events = string.Join(
                ", ",
                animation
                    .Moments.Where(moment => moment.Kind is MomentKind.Event or MomentKind.Sound)
                    .Select(moment => FormattableString.Invariant($"{moment.Text} at {moment.Time}"))
            );
            canvas.DrawText(
                FormattableString.Invariant(
                    $"{animation.Name}   {animation.Seconds} s   {(animation.Plays == 0 ? "for ever" : $"plays {animation.Plays}")}   {events}"
                ),
                6,
                top + 17,
                SKTextAlign.Left,
                font,
                text
            );
            for (var i = 0; i < cells.Length; i++)
            {
                canvas.Save();
                canvas.ClipRect(SKRect.Create(i * CellPixels, top + 24, CellPixels, CellPixels));
                canvas.DrawRect(i * CellPixels, top + 24, CellPixels, CellPixels, line);
                canvas.Translate((i + 0.5f) * CellPixels, top + 24 + CellPixels / 2f);
                canvas.DrawLine(-5, 0, 5, 0, line);
                canvas.DrawLine(0, -5, 0, 5, line);
                // Figures count y upwards and the canvas downwards, hence the negative scale.
                canvas.Scale(zoom, -zoom);
                foreach (var shown in cells[i])
                    Paint(canvas, shown);
                canvas.Restore();
            }
        }
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    void Collect(
        FigureData figure,
        Animation animation,
        float time,
        Matrix3x2 above,
        float alphaAbove,
        List<Shown> shown
    )
    {
        // Filled by part index; a parent has to stand before its children, as its place and alpha
        // are read from here.
        var (places, alphas) = (new Matrix3x2[figure.Parts.Length], new float[figure.Parts.Length]);
        for (var i = 0; i < figure.Parts.Length; i++)
        {
            var part = figure.Parts[i];
            float Value(Channel channel, float missing) =>
                animation.Tracks.FirstOrDefault(track => track.Part == i && track.Channel == channel)?.ValueAt(time)
                ?? missing;
            var (picture, visible, label, since) = (part.Picture, part.IsVisible, "", 0f);
            // Replays the moments up to time, so the last one of a kind wins; this needs them in
            // order of time, as FigureSource sorts them.
            foreach (var moment in animation.Moments.Where(moment => moment.Part == i && moment.Time <= time))
            {
                switch (moment.Kind)
                {
                    case MomentKind.Picture:
                        picture = moment.Text;
                        break;
                    case MomentKind.Play:
                        (label, since) = (moment.Text, moment.Time);
                        break;
                    default:
                        visible = moment.Kind == MomentKind.Show;
                        break;
                }
            }
            // Row vectors apply from left to right: scale, then turn, then shift. Tracks multiply
            // the part's scale and are added to its rotation and position.
            var local =
                Matrix3x2.CreateScale(part.ScaleX * Value(Channel.ScaleX, 1), part.ScaleY * Value(Channel.ScaleY, 1))
                * Matrix3x2.CreateRotation((part.Rotation + Value(Channel.Rotation, 0)) * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(part.X + Value(Channel.X, 0), part.Y + Value(Channel.Y, 0));
            places[i] = local * (part.Parent < 0 ? above : places[part.Parent]);
            // An alpha track replaces the part's own alpha instead of multiplying it. A hidden
            // part gets 0, which its children inherit through the product; 0.5 below 0.5 gives
            // 0.25.
            alphas[i] = !visible
                ? 0
                : Value(Channel.Alpha, part.Alpha) * (part.Parent < 0 ? alphaAbove : alphas[part.Parent]);
            if (part.Figure != "")
            {
                var child = Figure(part.Figure);
                // When Find gives null for the label, the child shows its first animation.
                var playing = child.Find(label) ?? child.Animations[0];
                var elapsed = time - since;
                // With Plays 0 the time wraps round, so 2.5 seconds into an animation of 1 second
                // show 0.5; otherwise it stops at the end and holds the last pose.
                Collect(
                    child,
                    playing,
                    playing.Plays == 0 ? elapsed % playing.Seconds : Math.Min(elapsed, playing.Seconds),
                    places[i],
                    alphas[i],
                    shown
                );
            }
            else if (picture != "")
                shown.Add(new(Load(picture), places[i], alphas[i]));
        }
    }

    static void Paint(SKCanvas canvas, Shown shown)
    {
        if (shown.Alpha <= 0)
            return;
        var (picture, place) = (shown.Picture, shown.Place);
        using var image = SKImage.FromPixelCopy(
            new SKImageInfo(picture.Cut.Width, picture.Cut.Height, SKColorType.Rgba8888, SKAlphaType.Premul),
            picture.Pixels
        );
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(Math.Clamp(shown.Alpha, 0, 1) * 255)) };
        canvas.Save();
        // Matrix3x2 holds the shift in its third row and SKMatrix in its third column, so the
        // values go in transposed.
        canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
        var filled = picture.Filled;
        // Filled.X and Filled.W are the left and upper edge of the area that the pixels cover, as
        // fractions of the picture; W serves as top because y goes up.
        var (left, top) = (
            (filled.X - picture.Pivot.X) * picture.Size.X,
            (filled.W - picture.Pivot.Y) * picture.Size.Y
        );
        canvas.Translate(left, top);
        // Image rows run downwards, so y is turned once more; dividing by Resolution takes pixels
        // back to the picture's units.
        canvas.Scale(1f / Picture.Resolution, -1f / Picture.Resolution);
        canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        canvas.Restore();
    }

    FigureData Figure(string name)
    {
        if (_figures.TryGetValue(name, out var figure))
            return figure;
        // The whole name is compared again, so that a longer file name with the same ending is not
        // taken. Figures in XML come before the sets in art.
        var file = Files
            .Below(Path.Combine(sources, "figures"), name + ".xml")
            .Find(file => Path.GetFileNameWithoutExtension(file) == name);
        if (file is not null)
            return _figures[name] = new FigureSource(file).Figure;
        file = Files
            .Below(Path.Combine(sources, "art"), name + SetSource.Ending)
            .Find(file => Path.GetFileName(file) == name + SetSource.Ending);
        return _figures[name] =
            (file is null ? null : new SetSource(file).Figure)
            ?? throw new MistakeException(sources, 1, $"there is no figure {name}");
    }

    Picture Load(string name)
    {
        if (_loaded.TryGetValue(name, out var picture))
            return picture;
        if (!_pictures.TryGetValue(name, out var file))
            throw new MistakeException(sources, 1, $"there is no picture {name}{Spelling.Hint(name, _pictures.Keys)}");
        return _loaded[name] = Picture.Load(file, cache);
    }
}
