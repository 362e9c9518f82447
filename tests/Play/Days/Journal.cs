namespace Zemvora2.Play.Days;

/// <summary>What one player did last, met and found wrong. A fault is told once, with the way that led to it.</summary>
sealed class Journal(bool traces)
{
    const int DeedsKept = 8;
    const string Meetings = "met:";

    readonly Queue<string> _deeds = [];
    readonly HashSet<string> _faults = [];
    readonly SortedSet<string> _met = new(StringComparer.Ordinal);

    public int Day { get; set; }
    public bool IsClean => _faults.Count == 0;

    public static bool IsMeeting(string line) => line.StartsWith(Meetings, StringComparison.Ordinal);

    public void Did(string deed)
    {
        Trace(deed);
        _deeds.Enqueue(deed);
        if (_deeds.Count > DeedsKept)
            _deeds.Dequeue();
    }

    public void Trace(string line)
    {
        if (traces)
            Console.WriteLine($"  day {Day} {Time.Clock.GetUtcNow():HH:mm:ss.ff} {line.ReplaceLineEndings(" ")}");
    }

    /// <summary>A popup or a call.</summary>
    public void Met(string name) => _met.Add(name);

    public void Fail(string fault, string details = "")
    {
        if (!_faults.Add(string.Concat(fault.Where(static letter => !char.IsDigit(letter)))))
            return;
        Console.WriteLine($"  FAULT on day {Day}: {fault} {details}".ReplaceLineEndings(" "));
        Console.WriteLine($"    after {string.Join(", ", _deeds)}");
    }

    public void TellMeetings() => Console.WriteLine($"{Meetings} {string.Join(' ', _met)}");
}
