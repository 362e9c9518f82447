/*
 * Packs cut pictures onto page images and records in the index where they lie. Build sorts the
 * pictures, places them through Page.Add, numbers the pages in the index, and then makes the page
 * files in parallel through the cache. A Page is filled with shelves, rows of fixed height on
 * which pictures stand from left to right. Page sizes are computed from the shelves, so the index,
 * the fingerprint and the drawing may read them only after the last picture is placed.
 */
using System.Security.Cryptography;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Lays the pictures of an archive on few large pages. What lies in one folder is shown together, so it shares a page:
/// each change of page between two pictures costs a batch.
/// </summary>
public static class Atlas
{
    const int PageWidth = 2048,
        PageHeight = 4096,
        WidthStep = 32;

    /// <summary>Pixels around each picture that repeat its edge, so that nothing of a neighbour shows when it is drawn smaller.</summary>
    const int Margin = 4;

    /// <summary>A picture with more pixels has a page of its own, which is read only when it is first shown.</summary>
    const int OwnPagePixels = 1 << 20;

    /// <summary>
    /// X and Y are the upper left of the cut itself; its repeated edge starts Margin pixels further
    /// left and up.
    /// </summary>
    sealed record Place(Picture Picture, int X, int Y);

    sealed class Shelf(int y, int height)
    {
        /// <summary>
        /// X is the next free column, margins included. After one picture cut to 100 pixels it is
        /// 108, and the page becomes (108 + 31) / 32 * 32 = 128 wide.
        /// </summary>
        public int X,
            Y = y,
            Height = height;
    }

    sealed class Page(string folder, int room)
    {
        public readonly string Folder = folder;
        public readonly List<Place> Places = [];
        public readonly List<Shelf> Shelves = [];

        /// <summary>No wider than what lies on it, in steps that halve evenly.</summary>
        public int Width => Math.Min(room, (Shelves.Max(shelf => shelf.X) + WidthStep - 1) / WidthStep * WidthStep);
        public int Height => Shelves.Count == 0 ? 0 : Shelves[^1].Y + Shelves[^1].Height;

        /// <summary>
        /// Returns false, with the page unchanged, when the picture needs a new shelf that would
        /// pass PageHeight.
        /// </summary>
        public bool Add(Picture picture)
        {
            var (width, height) = (picture.Cut.Width + 2 * Margin, picture.Cut.Height + 2 * Margin);
            var shelf = Shelves.Find(shelf => shelf.Height >= height && shelf.X + width <= room);
            if (shelf is null)
            {
                // An empty page takes its first picture whatever its height, so a picture can't be
                // turned away by page after page.
                if (Places.Count > 0 && Height + height > PageHeight)
                    return false;
                // Height is read before the shelf joins the list, so the new shelf starts where
                // the last one ends.
                Shelves.Add(shelf = new(Height, height));
            }
            Places.Add(new(picture, shelf.X + Margin, shelf.Y + Margin));
            shelf.X += width;
            return true;
        }
    }

    /// <summary>Fills in the index and gives the page files by name.</summary>
    public static List<(string Name, CachedFile Page)> Build(
        string archive,
        IReadOnlyList<Picture> pictures,
        PictureIndex index,
        Cache cache
    )
    {
        var pages = new List<Page>();
        // Within a folder the tallest come first, so an open shelf is high enough for what
        // follows. The name breaks ties, which keeps the layout independent of the input order. A
        // picture in ui/icons below the archive counts to "ui", one directly in the archive to
        // ".".
        var inTurn = pictures
            .Select(picture =>
                (
                    Picture: picture,
                    Folder: Path.GetRelativePath(archive, Path.GetDirectoryName(picture.File)!)
                        .Replace('\\', '/')
                        .Split('/')[0]
                )
            )
            .OrderBy(item => item.Folder, StringComparer.Ordinal)
            .ThenByDescending(item => item.Picture.Cut.Height)
            .ThenBy(item => item.Picture.Name, StringComparer.Ordinal);
        foreach (var (picture, folder) in inTurn)
        {
            if (picture.Cut.Width * picture.Cut.Height > OwnPagePixels)
            {
                // The folder "" equals no picture's folder, not even ".", so nothing joins this
                // page later.
                var own = new Page("", picture.Cut.Width + 2 * Margin);
                own.Add(picture);
                pages.Add(own);
            }
            else if (!pages.Any(page => page.Folder == folder && page.Add(picture)))
            {
                // No page of this folder had room. An empty page doesn't refuse, so the result of
                // Add needs no look.
                pages.Add(new(folder, PageWidth));
                pages[^1].Add(picture);
            }
        }

        // The place in the list is the page number that pictures refer to, so the index must come
        // in without pages.
        for (var i = 0; i < pages.Count; i++)
        {
            index.Pages.Add(new($"page-{i}.png", pages[i].Width, pages[i].Height));
            foreach (var (picture, x, y) in pages[i].Places)
                index.Pictures.Add(
                    new(
                        picture.Name,
                        i,
                        new(x, y, picture.Cut.Width, picture.Cut.Height),
                        picture.Size,
                        picture.Pivot,
                        picture.Slice,
                        picture.Filled
                    )
                );
        }
        // Each task writes only its own slot, which keeps the files in page order whichever
        // finishes first.
        var files = new (string, CachedFile)[pages.Count];
        Parallel.For(
            0,
            pages.Count,
            i =>
                files[i] = (
                    index.Pages[i].File,
                    cache.Get(Cache.ArtTool, "page", Fingerprint(pages[i]), () => Draw(pages[i]))
                )
        );
        return [.. files];
    }

    /// <summary>
    /// Names a page by its layout and the keys of its pictures, so an unchanged page is found in
    /// the cache without reading any pixels.
    /// </summary>
    static byte[] Fingerprint(Page page)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(BitConverter.GetBytes(page.Width));
        foreach (var (picture, x, y) in page.Places)
        {
            hash.AppendData(BitConverter.GetBytes(x));
            hash.AppendData(BitConverter.GetBytes(y));
            hash.AppendData(picture.Drawn.Key);
        }
        return hash.GetHashAndReset();
    }

    static byte[] Draw(Page page)
    {
        using var bitmap = new SKBitmap(
            new SKImageInfo(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        bitmap.Erase(SKColors.Transparent);
        unsafe
        {
            // One uint is one pixel. Pictures are stored in the bitmap's own format, so whole rows
            // are copied without conversion.
            var target = new Span<uint>((void*)bitmap.GetPixels(), page.Width * page.Height);
            foreach (var (picture, left, top) in page.Places)
            {
                var source = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.Pixels);
                // Runs over the margin too: rows -4 to -1 repeat the first row of the cut, and the
                // four after the end repeat the last.
                for (var y = -Margin; y < picture.Cut.Height + Margin; y++)
                {
                    var row = source.Slice(
                        Math.Clamp(y, 0, picture.Cut.Height - 1) * picture.Cut.Width,
                        picture.Cut.Width
                    );
                    var to = target.Slice((top + y) * page.Width + left - Margin, picture.Cut.Width + 2 * Margin);
                    // The outermost pixels of the row fill the margins at both sides; in the
                    // repeated rows this fills the corners as well.
                    to[..Margin].Fill(row[0]);
                    row.CopyTo(to[Margin..]);
                    to[^Margin..].Fill(row[^1]);
                }
            }
        }
        using var pixmap = bitmap.PeekPixels();
        using var png = pixmap!.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 5));
        return png!.ToArray();
    }
}
