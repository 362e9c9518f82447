/*
 * Keeps a fixed list of slots, each pairing a channel with the clip last started on it, and plays
 * the sounds of the loaded tables on them. Initialize builds the slots and reads the stored
 * switches; without slots Play finds no free channel and returns null. Play checks the group's
 * switch, looks up the clip, applies its method and marks a free slot. Stopping, pausing and
 * muting by clip or group find their channels through that mark. Volume changes only set _isDirty,
 * and OnFrame then tunes the marked channels again.
 */
using Zemvora2;

namespace KzmSoundManager;

/// <summary>Plays the sounds of its tables, by clip and group, on a fixed number of channels.</summary>
public abstract partial class KzmSoundManager : Behaviour
{
    public const int CHANNEL_COUNT = 32;

    /// <summary>A channel with the clip that was last started on it; the mark stays when that ends by itself.</summary>
    protected sealed class Slot(SoundChannel channel)
    {
        public SoundChannel Channel { get; } = channel;
        public SoundClip? Mark { get; set; }
    }

    protected readonly ColorLog _log = new("KzmSoundManager", "55FF55");
    protected readonly List<Slot> _slots = [];
    bool _isDirty;

    /// <summary>
    /// Tables must be read after this: Clear empties the groups, and Parse writes each group's
    /// switch back to the options file, which has to be loaded by then.
    /// </summary>
    public void Initialize(int channelCount)
    {
        _log.Active = false;
        Clear();
        for (var i = 0; i < channelCount; i++)
            _slots.Add(new(new SceneObject("Channel", Object).Add<SoundChannel>()));
        LoadOptionData();
    }

    /// <summary>Forgets the tables and the channels.</summary>
    public virtual void Clear()
    {
        StopAll();
        _groups.Clear();
        foreach (var slot in _slots)
            slot.Channel.Object.Destroy();
        _slots.Clear();
        StopSteps();
        // The setter of MasterOptions ignores null, so the object stays and only returns to its
        // table's values.
        MasterOptions?.SetDefault();
    }

    /// <summary>
    /// Without the null check an unknown clip would match the slots that have no mark, since null
    /// equals null.
    /// </summary>
    IEnumerable<Slot> SlotsOf(SoundClip? clip) => _slots.Where(slot => clip is not null && slot.Mark == clip);

    IEnumerable<Slot> SlotsOf(string groupId) => _slots.Where(slot => slot.Mark?.GroupId == groupId);

    // --- playing -----------------------------------------------------------

    /// <summary>The channel on which it plays; none when its group is off, nobody knows it or all channels are busy.</summary>
    public virtual SoundChannel? Play(string clipId, string groupId, float delay = 0)
    {
        // This reads the stored switch, not _mutedGroups: a mute that was not stored lets new
        // sounds through.
        if (GetGroupMute(groupId))
        {
            _log.VerboseFormat("[Play] in Mute Group. clipId:{0}, groupId:{1}", clipId, groupId);
            return null;
        }
        if (GetSoundClip(clipId, groupId) is not { } clip)
        {
            KzmDebug.LogWarning($"Cannot find soundclip [{clipId}] of group [{groupId}]");
            if (_groups.ContainsKey(groupId))
                Log.Error($"There is no sound {clipId}@{groupId}");
            return null;
        }
        // UNIQUE gives up at the first channel that sounds this clip, OVERWRITE stops all of them
        // before the search below, and OVERLAY leaves them alone.
        foreach (var sounding in SlotsOf(clip).Where(static slot => slot.Channel.IsPlaying))
        {
            if (clip.Method == ESoundMethod.UNIQUE)
                return null;
            if (clip.Method == ESoundMethod.OVERWRITE)
                sounding.Channel.Stop();
        }
        // A paused channel counts as taken, or Resume would find another clip on it.
        if (_slots.Find(static slot => slot.Channel is { IsPlaying: false, IsPaused: false }) is not { } free)
            return null;
        free.Mark = clip;
        free.Channel.Clip = clip.AudioClip;
        // The channel may still be muted from an earlier tune whose group was switched off.
        free.Channel.IsMuted = false;
        Tune(free.Channel, clip);
        free.Channel.Play(delay);
        return free.Channel;
    }

    /// <summary>Plays what is written "clip@group".</summary>
    public SoundChannel? PlayWithClipAtGroup(string? clipAtGroup, float delay = 0) =>
        Split(clipAtGroup) is var (clip, group) ? Play(clip, group, delay) : null;

    (string Clip, string Group)? Split(string? clipAtGroup)
    {
        if (string.IsNullOrEmpty(clipAtGroup))
        {
            _log.Verbose("Clip and Group is null.");
            return null;
        }
        // "click@ui" gives click in ui, "click" gives click in no_group, and "a@b@c" gives null,
        // so nothing plays.
        return clipAtGroup.Split('@') switch
        {
            [var clip] => (clip, "no_group"),
            [var clip, var group] => (clip, group),
            _ => null,
        };
    }

    void Tune(SoundChannel channel, SoundClip clip)
    {
        // A clip at 0.5 in a group at 0.8 under a master at 0.5 sounds at 0.2. The group must
        // still be in _groups, which is why Clear stops everything before it empties them.
        channel.Volume = clip.Volume * _groups[clip.GroupId].Volume * MasterVolume;
        channel.Pan = clip.Pan;
        channel.Pitch = clip.Pitch;
        channel.Loops = clip.Loop;
    }

    protected override void OnFrame()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        foreach (var slot in _slots)
            if (slot.Mark is { } clip)
                Tune(slot.Channel, clip);
    }

    /// <summary>Changes what sounds now; the group's options stay.</summary>
    public void SetPitchOfGroup(float pitch, string groupId)
    {
        // It lasts until the next Tune, which a volume change or a new Play on the channel brings,
        // and which sets the clip's own pitch.
        foreach (var slot in SlotsOf(groupId))
            slot.Channel.Pitch = pitch;
    }

    // --- stopping and pausing ------------------------------------------------

    public void StopAll() => Stop(_slots, "[StopAll]");

    public void StopGroup(string groupId) => Stop(SlotsOf(groupId), $"[StopGroup] {groupId}");

    public void StopClip(string clipId, string groupId) =>
        Stop(SlotsOf(GetSoundClip(clipId, groupId)), $"[StopClip] {groupId}");

    public void StopClipAtGroup(string? clipAtGroup)
    {
        if (Split(clipAtGroup) is var (clip, group))
            StopClip(clip, group);
    }

    void Stop(IEnumerable<Slot> slots, string logLine)
    {
        _log.Warning(logLine);
        // The sequence may be a lazy query on Mark; clearing marks on the way is fine because the
        // list itself doesn't change.
        foreach (var slot in slots)
        {
            slot.Channel.Stop();
            slot.Channel.IsMuted = false;
            slot.Channel.Clip = null;
            slot.Mark = null;
        }
    }

    public void Pause(string clipId, string groupId) => Pause(SlotsOf(GetSoundClip(clipId, groupId)));

    public void Pause(string groupId) => Pause(SlotsOf(groupId));

    public void PauseAll() => Pause(_slots);

    public void Resume(string clipId, string groupId) => Resume(SlotsOf(GetSoundClip(clipId, groupId)));

    public void Resume(string groupId) => Resume(SlotsOf(groupId));

    public void ResumeAll() => Resume(_slots);

    static void Pause(IEnumerable<Slot> slots)
    {
        foreach (var slot in slots)
            slot.Channel.Pause();
    }

    static void Resume(IEnumerable<Slot> slots)
    {
        foreach (var slot in slots)
            slot.Channel.Resume();
    }

    protected override void OnAway(bool away)
    {
        if (away)
            PauseAll();
        else
            ResumeAll();
    }

    /// <summary>Muting ends the group's effects and lets its tunes run on in silence; unmuting starts the tunes anew.</summary>
    public void UpdatePlayingGroupMute(string groupId, bool mute)
    {
        foreach (var slot in SlotsOf(groupId))
        {
            _log.VerboseFormat("[UpdatePlayingGroupMute] {0} => {1}", groupId, mute ? "OFF" : "ON");
            slot.Channel.IsMuted = mute;
            if (!mute && slot.Mark!.Loop)
                slot.Channel.Play();
            // A looping channel keeps its mark, by which unmuting finds it again; an effect loses
            // it and is not touched by later calls for the group.
            if (mute && !slot.Channel.Loops)
            {
                slot.Channel.Stop();
                slot.Mark = null;
            }
        }
    }
}
