/*
 * Resamples pictures and multiplies their alpha by that of a mask, pixel by pixel. Shaped serves
 * the game's own pictures and keeps each result, while CreateMaskedSprite makes a new sprite at
 * every call and keeps only the mask's pixels. Both caches are static, so all widgets share them
 * and entries stay.
 */
namespace Zemvora2;

// Resizing and masking, pixel by pixel.
public abstract partial class BaseUrlImage
{
    public enum ImageFilterMode
    {
        Nearest,
        Biliner,
        Average,
    }

    // Cutting a picture out of its archive's page is slow, and all widgets share a few masks and placeholders.
    static readonly Dictionary<string, PixelTexture> _masks = [];
    /// <summary>
    /// Keyed by names, so a name must stand for one picture only.
    /// </summary>
    static readonly Dictionary<(string Picture, string Mask), Sprite> _shaped = [];

    /// <summary>A picture of the game, in the shape of the mask.</summary>
    Sprite? Shaped(Sprite? picture)
    {
        if (picture?.Page is null || MaskingSprite is not { Page: not null } mask)
            return picture;
        if (!_shaped.TryGetValue((picture.Name, mask.Name), out var shaped))
            _shaped[(picture.Name, mask.Name)] = shaped = CreateMaskedSprite(PixelTexture.Of(picture), mask);
        return shaped;
    }

    /// <summary>A copy in the mask's size and shape. What was transparent stays so.</summary>
    public static Sprite CreateMaskedSprite(PixelTexture texture, Sprite mask)
    {
        if (!_masks.TryGetValue(mask.Name, out var shape))
            _masks[mask.Name] = shape = PixelTexture.Of(mask);
        // At equal sizes Nearest copies pixel for pixel, where Average would blur: column 4 would
        // span 3.5 to 4.5 and so mix columns 3 and 4.
        var isSameSize = texture.Width == shape.Width && texture.Height == shape.Height;
        var masked = ResizeTexture(
            texture,
            isSameSize ? ImageFilterMode.Nearest : ImageFilterMode.Average,
            shape.Width,
            shape.Height
        );
        // One index serves both, as masked has the mask's size. Alphas multiply on a scale of 255:
        // 200 under a mask of 128 gives 25600 / 255 = 100.
        for (var i = 0; i < masked.Pixels.Length; i++)
            masked.Pixels[i] = masked.Pixels[i] with { A = (byte)(masked.Pixels[i].A * shape.Pixels[i].A / 255) };
        return masked.ToSprite();
    }

    public static PixelTexture ResizeTexture(PixelTexture source, ImageFilterMode mode, float width, float height)
    {
        var target = new PixelTexture(source.Name, (int)MathF.Round(width), (int)MathF.Round(height));
        // Source pixels per target pixel: 200 by 100 made 50 by 50 gives (4, 2), so target column
        // 10 samples at 40.
        var ratio = new Vector2(source.Width, source.Height) / new Vector2(target.Width, target.Height);
        for (var y = 0; y < target.Height; y++)
        for (var x = 0; x < target.Width; x++)
        {
            var at = new Vector2(x, y) * ratio;
            var color = mode switch
            {
                ImageFilterMode.Nearest => ColorAt(source, MathF.Round(at.X), MathF.Round(at.Y)),
                ImageFilterMode.Biliner => Blend(source, at),
                _ => Mean(source, at - ratio / 2, at + ratio / 2),
            };
            color = Vector4.Round(color);
            target[x, y] = new((byte)color.X, (byte)color.Y, (byte)color.Z, (byte)color.W);
        }
        return target;
    }

    static Vector4 ColorAt(PixelTexture texture, float x, float y)
    {
        // The upper limit lets Blend ask for a neighbour beyond the right or bottom edge. There is
        // no lower one, so x and y must not be negative.
        var pixel = texture[Math.Min((int)x, texture.Width - 1), Math.Min((int)y, texture.Height - 1)];
        return new(pixel.R, pixel.G, pixel.B, pixel.A);
    }

    static Vector4 Blend(PixelTexture texture, Vector2 at)
    {
        var upper = Vector4.Lerp(ColorAt(texture, at.X, at.Y), ColorAt(texture, at.X + 1, at.Y), at.X % 1);
        var lower = Vector4.Lerp(ColorAt(texture, at.X, at.Y + 1), ColorAt(texture, at.X + 1, at.Y + 1), at.X % 1);
        return Vector4.Lerp(upper, lower, at.Y % 1);
    }

    static Vector4 Mean(PixelTexture texture, Vector2 from, Vector2 to)
    {
        // Rounds outward and stays inside the texture; a pixel touched in part counts in full. At
        // a ratio of 4, target column 0 spans -2 to 2 and reads columns 0 and 1, while column 1
        // spans 2 to 6 and reads 2 to 5.
        var left = Math.Max((int)MathF.Floor(from.X), 0);
        var top = Math.Max((int)MathF.Floor(from.Y), 0);
        var right = Math.Min((int)MathF.Ceiling(to.X), texture.Width);
        var bottom = Math.Min((int)MathF.Ceiling(to.Y), texture.Height);
        var sum = Vector4.Zero;
        for (var y = top; y < bottom; y++)
        for (var x = left; x < right; x++)
            sum += ColorAt(texture, x, y);
        return sum / ((right - left) * (bottom - top));
    }
}
