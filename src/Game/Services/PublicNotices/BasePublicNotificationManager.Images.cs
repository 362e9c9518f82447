/*
 * Gives a notice's picture from the cache folder or, failing that, from the web. GetImage looks
 * the notice up in _notices, lets Remember bring the index up to the notice's present address, and
 * tries the cached file before it starts a download, whose answer goes through Keep. The file's
 * name is made from id and address together, so a new address means a new file, and Remember
 * deletes the old one.
 */
using KZMFramework;

namespace KZMVYQ;

// The pictures of notices, kept in the cache folder with an index of where each came from.
public abstract partial class BasePublicNotificationManager
{
    /// <summary>
    /// 8 &lt;&lt; 20 is 8,388,608 bytes. A file of just that size is still decoded; one byte more
    /// counts as no picture, from the cache as from the web.
    /// </summary>
    const int MaxImageBytes = 8 << 20;

    Step? _imageDownload;

    public static string PUBLIC_NOTIFICATION_IMAGE_DATA_PATH =>
        PublicNotificationCommon.CachePath(nameof(PUBLIC_NOTIFICATION_IMAGE_DATA_PATH));

    /// <summary>The callback gets none when there is no picture to be had.</summary>
    public void GetImage(Action<Sprite?> inCallback, int id, int timeOutSeconds)
    {
        if (inCallback is null)
            throw new ArgumentNullException(null, "[PublicNotificationManager:GetImage] inCallback is null.");
        if (!_notices.TryGetValue(id, out var notice))
        {
            inCallback(null);
            return;
        }
        var record = new PublicNotificationImageData(id, notice.viewUrl);
        // This must come before the cache is read or written: when the index file is missing,
        // loading it deletes the cached pictures, and a picture saved earlier would go with them.
        Remember(record);
        if (
            File.Exists(record.cachedFilePath)
            && FileHelper.TryReadAllBytes(record.cachedFilePath, out var kept)
            && Decode(kept) is { } picture
        )
        {
            inCallback(picture);
            return;
        }
        // There is one download at a time, so a new request stops the one before it, even for
        // another notice.
        _imageDownload?.Stop();
        _imageDownload = Run(
            CoDownloadData(
                answer => inCallback(Keep(record, answer)),
                record.imageUrl,
                timeOutSeconds,
                EWebRequestHeaderType.IMAGE
            )
        );
    }

    static Sprite? Keep(PublicNotificationImageData record, Engine.WebAnswer? answer)
    {
        // Only bytes that decode reach the cache, so a bad answer is asked for again next time.
        if (answer is null || Decode(answer.Body) is not { } picture)
            return null;
        FileHelper.WriteAllBytes(record.cachedFilePath, answer.Body);
        return picture;
    }

    static Sprite? Decode(byte[] file) =>
        file.Length <= MaxImageBytes ? PixelTexture.Decode("notice", file)?.ToSprite() : null;

    /// <summary>What the notice showed before is deleted.</summary>
    static void Remember(PublicNotificationImageData record)
    {
        var index = LoadPublicNotificationImageData();
        var known = index.TextOf($"{record.id}");
        if (known == record.imageUrl)
            return;
        // The file's name is worked out from the record, so a copy with the old address leads to
        // the old file.
        if (known is not null)
            FileHelper.Delete((record with { imageUrl = known }).cachedFilePath);
        index[$"{record.id}"] = record.imageUrl;
        FileHelper.WriteAllText(PUBLIC_NOTIFICATION_IMAGE_DATA_PATH, index.ToString());
    }

    /// <summary>The address of each notice's picture, by its id. Without an index no file belongs to anything.</summary>
    static JsonNode LoadPublicNotificationImageData()
    {
        var path = PUBLIC_NOTIFICATION_IMAGE_DATA_PATH;
        if (File.Exists(path) && FileHelper.TryReadAllText(path, out var text))
            return JsonNode.TryParse(text, out var index) && index.IsObject ? index : JsonNode.Object();
        DirectoryHelper.CreateDirectory(Device.CacheFolder);
        foreach (var leftover in Directory.GetFiles(Device.CacheFolder, "*" + PublicNotificationImageData.Ending))
            FileHelper.Delete(leftover);
        return JsonNode.Object();
    }
}
