using System.Numerics;

namespace Zemvora2.Play.Days;

/// <summary>The mouse and the keyboard of someone who can't keep still. What they have seldom pressed tempts them most.</summary>
sealed class Hand(Random die, Journal journal)
{
    const double ChanceOfEscape = 0.08,
        ChanceOfDoublePress = 0.1,
        ChanceOfSlip = 0.06;
    const int DragFrames = 6;

    static readonly string[] _words = ["HELLOTOYS", "25", "0", "hello", "", "안녕하세요", "<b>&\"'"];

    readonly Dictionary<string, int> _presses = [];

    public bool Happens(double chance) => die.NextDouble() < chance;

    /// <summary>Presses one of them, or Escape, or a place where one has just been or is about to be.</summary>
    public void Fidget(List<Target> targets)
    {
        if (Happens(ChanceOfEscape))
            Escape();
        else if (Happens(ChanceOfSlip))
            Slip();
        else if (targets.Count > 0)
            Use(Choose(targets));
    }

    public void Escape()
    {
        journal.Did("Escape");
        Input.Press(Key.Escape);
        App.Step();
    }

    public void Use(Target target)
    {
        journal.Did(target.Name);
        _presses[target.Name] = _presses.GetValueOrDefault(target.Name) + 1;
        if (target.Control is ScrollView)
        {
            Drag(target.Place, target.Place + new Vector2(die.Next(-200, 200), die.Next(-400, 400)));
            return;
        }

        Click(target.Place);
        if (target.Control is InputField field)
            Fill(field);
        else if (Happens(ChanceOfDoublePress))
            ClickAgain(target.Place);
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        Input.Down(from);
        for (var frame = 0; frame <= DragFrames; frame++)
        {
            Input.Move(Vector2.Lerp(from, to, (float)frame / DragFrames));
            App.Step();
        }
        Input.Up(to);
        App.Step();
    }

    static void Click(Vector2 place)
    {
        Input.Click(place);
        App.Step();
        App.Step();
    }

    void ClickAgain(Vector2 place)
    {
        journal.Did("again");
        App.RunUntil(static () => false, die.NextDouble() / 4);
        Click(place);
    }

    public void Slip()
    {
        var place = new Vector2(die.Next((int)Camera.Frame.X), die.Next((int)Camera.Frame.Y));
        journal.Did($"a click at {place.X} {place.Y}");
        Click(place);
    }

    void Fill(InputField field)
    {
        field.Text = "";
        Input.Type(_words[die.Next(_words.Length)]);
        App.Step();
    }

    /// <summary>Many of one name, such as the stages of the map, tempt no more than one.</summary>
    public Target Choose(List<Target> targets)
    {
        var kinds = targets.GroupBy(static target => target.Name).ToList();
        double Charm(string name) => 1 / Math.Sqrt(1 + _presses.GetValueOrDefault(name));
        var drawn = die.NextDouble() * kinds.Sum(kind => Charm(kind.Key));
        var chosen = (kinds.Find(kind => (drawn -= Charm(kind.Key)) < 0) ?? kinds[^1]).ToList();
        return chosen[die.Next(chosen.Count)];
    }
}
