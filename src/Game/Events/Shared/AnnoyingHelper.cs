/*
 * Keeps two wishes for each cache key, in memory and in the player prefs. The setters write to
 * both, so this instance answers from its fields without reading the prefs again. Without a key
 * the instance stays inert: the setters do nothing.
 */
using KZMFramework;

namespace Zemvora2.Util;

/// <summary>The player's wish not to see a notice again, today or ever. It reads what is stored once, when it is made.</summary>
public sealed class AnnoyingHelper
{
    readonly bool _inited;
    readonly string? _cacheKey;
    /// <summary>
    /// Means never: it stays when no date is stored or the stored text can't be parsed.
    /// </summary>
    DateTime _disableDate = KZMCommon.Time1970;

    public AnnoyingHelper(string? cacheKey)
    {
        if (cacheKey.IsNullOrEmpty())
        {
            Log.Warning("[AnnoyingHelper.Constructor] Cache Key is null or empty.");
            return;
        }

        _inited = true;
        _cacheKey = cacheKey;
        IsDisableForever = PlayerPrefsHelper.GetInt(ForeverKey) != 0;
        if (DateTime.TryParse(PlayerPrefsHelper.GetString(DateKey), out var date))
            _disableDate = date;
    }

    public bool IsDisableForever { get; private set; }
    /// <summary>
    /// Judged against the server's time at each read, so the wish for today lapses without being
    /// cleared.
    /// </summary>
    public bool IsDisableToday => IsDisableForever || _disableDate.IsItSameDay(TimeManager.localServerTime);

    string ForeverKey => $"ann_{_cacheKey}_df";
    string DateKey => $"ann_{_cacheKey}_dt";

    public void SetDisableForever()
    {
        if (!_inited)
            return;
        IsDisableForever = true;
        PlayerPrefsHelper.SetInt(ForeverKey, 1);
    }

    public void SetDisableToday()
    {
        if (!_inited || IsDisableToday)
            return;
        _disableDate = TimeManager.localServerTime;
        // The "s" format doesn't depend on the culture, so the text can be parsed after a change
        // of language.
        PlayerPrefsHelper.SetString(DateKey, _disableDate.ToString("s"));
    }
}
