using System.Text;

namespace Engine;

/// <summary>A letter as it was read: its place on an endless line at size 1, and whether it stands in quotes, as names do.</summary>
record struct Letter(Symbol Symbol, char Sign, float X, bool BeginsWord, bool IsQuoted, Color? Color, bool IsBold)
{
    public float End => X + Symbol.Advance;
}

/// <summary>From its first letter to the one behind its last, and where it begins on the endless line.</summary>
record struct TextLine(int Start, int End, float Left);

/// <summary>A text's letters, and how they come to stand in lines.</summary>
sealed class TextLines
{
    const int Halvings = 8,
        Parted = int.MaxValue;

    readonly List<Letter> _letters = [];
    readonly List<int> _paragraphs = []; // the letter behind the last one of each
    readonly List<TextLine> _lines = [];

    public IReadOnlyList<Letter> Letters => _letters;

    public void Read(string text, in TextStyle style)
    {
        _letters.Clear();
        _paragraphs.Clear();
        var x = 0f;
        var beginsWord = true;
        var isQuoted = false;
        var isBold = style.IsBold;
        Color? color = null;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && !style.IsPlain && Markup.Read(text, ref i, ref color, ref isBold))
                continue;
            if (text[i] is '\r' or Markup.Stop)
                continue;
            if (text[i] == '\n')
            {
                _paragraphs.Add(_letters.Count);
                (x, beginsWord) = (0, true);
                continue;
            }
            var sign = text[i];
            Rune.DecodeFromUtf16(text.AsSpan(i), out var letter, out var places);
            i += places - 1;
            var symbol = Fonts.Find(letter);
            var isBlank = Rune.IsWhiteSpace(letter) && letter.Value != '\u00A0';
            if (!isBlank)
                _letters.Add(new(symbol, sign, x, beginsWord, isQuoted, color, isBold));
            beginsWord = isBlank;
            isQuoted = sign == '“' || isQuoted && sign != '”';
            x += symbol.Advance;
        }
        _paragraphs.Add(_letters.Count);
    }

    /// <summary>
    /// Even lines are as long as one another, as far as the words allow, without being more. A sentence that fits on a line
    /// has it to itself where that costs none. Only what is being written parts a number from its noun, or a name in quotes that
    /// fits on one.
    /// </summary>
    public IReadOnlyList<TextLine> Break(float width, LineBreaks breaks)
    {
        _lines.Clear();
        var isEven = breaks == LineBreaks.Even;
        var start = 0;
        foreach (var end in _paragraphs)
        {
            var left = 0f;
            for (var at = start + 1; isEven && at < end; at++)
            {
                if (!BeginsSentence(at) || !CanStandAlone(start, at, end, width))
                    continue;
                AddLines(start, at, left, width, breaks);
                (start, left) = (at, _letters[at].X);
            }
            AddLines(start, end, left, width, breaks);
            start = end;
        }
        return _lines;
    }

    bool CanStandAlone(int start, int next, int end, float width) =>
        CountLines(start, next, width) == 1 && CountLines(next, end, width) + 1 == CountLines(start, end, width);

    void AddLines(int start, int end, float left, float width, LineBreaks breaks)
    {
        var narrowest = breaks == LineBreaks.Even ? Narrow(start, end, width) : width;
        do
        {
            var next = EndOfLine(start, end, left + narrowest, breaks);
            _lines.Add(new(start, next, left));
            start = next;
            left = start < end ? _letters[start].X : 0;
        } while (start < end);
    }

    /// <summary>The narrowest width at which a paragraph takes no more lines than at this one, and parts no word.</summary>
    float Narrow(int start, int end, float width)
    {
        var lines = CountLines(start, end, width);
        if (lines is < 2 or Parted)
            return width;
        var (tooNarrow, narrowest) = (0f, width);
        for (var i = 0; i < Halvings; i++)
        {
            var middle = (tooNarrow + narrowest) / 2;
            if (CountLines(start, end, middle) > lines)
                tooNarrow = middle;
            else
                narrowest = middle;
        }
        return narrowest;
    }

    int CountLines(int start, int end, float width)
    {
        var lines = 0;
        for (var at = start; at < end; lines++)
        {
            at = EndOfLine(at, end, _letters[at].X + width, LineBreaks.Even);
            if (at < end && !IsBreak(at, LineBreaks.Even))
                return Parted;
        }
        return lines;
    }

    /// <summary>A word that is wider than the line is parted wherever the line ends, an address behind one of its parts.</summary>
    int EndOfLine(int from, int end, float right, LineBreaks breaks)
    {
        int lastBreak = from,
            lastBlank = from,
            lastPart = from;
        for (var at = from + 1; at < end; at++)
        {
            if (_letters[at].BeginsWord)
                lastBlank = at;
            if (IsBreak(at, breaks))
                lastBreak = at;
            if (_letters[at - 1].Sign is '/' or '?' or '&')
                lastPart = at;
            if (_letters[at].End <= right)
                continue;
            return lastBreak > from ? lastBreak
                : lastBlank > from ? lastBlank
                : lastPart > from ? lastPart
                : at;
        }
        return end;
    }

    bool IsBreak(int at, LineBreaks breaks) =>
        _letters[at].BeginsWord && (breaks == LineBreaks.Written || !(_letters[at].IsQuoted || JoinsNumber(at)));

    bool BeginsSentence(int at) => _letters[at].BeginsWord && !char.IsLower(_letters[at].Sign) && EndsSentence(at - 1);

    /// <summary>A dot doesn't in "No. 1".</summary>
    bool EndsSentence(int at) =>
        _letters[at].Sign is '!' or '?' or '…'
        || _letters[at].Sign == '.' && !(at > 1 && _letters[at - 1].Sign == 'o' && _letters[at - 2].Sign == 'N');

    /// <summary>Whether a number and what it counts stand on both sides of the blank before this letter.</summary>
    bool JoinsNumber(int at)
    {
        if (IsNumber(at))
            return !CountsNext(at) && !EndsSentence(at - 1) && _letters[at - 1].Sign != ',';
        var before = at - 1;
        while (before > 0 && !_letters[before].BeginsWord)
            before--;
        return IsNumber(before) && CountsNext(before) || IsSpelledNumber(before, at);
    }

    bool IsNumber(int at)
    {
        var digit = _letters[at].Sign is '+' or 'x' or '₩' && at + 1 < _letters.Count ? at + 1 : at;
        return char.IsAsciiDigit(_letters[digit].Sign);
    }

    /// <summary>Korean spells small numbers out before what they count: "두 개".</summary>
    bool IsSpelledNumber(int word, int nextWord) =>
        nextWord == word + 1 && _letters[word].Sign is '한' or '두' or '세' or '네';

    /// <summary>"12 stages", where a Korean number belongs to the word before it: "블록 2개".</summary>
    bool CountsNext(int number)
    {
        var next = number;
        while (next < _letters.Count && !char.IsLetter(_letters[next].Sign))
            next++;
        return next < _letters.Count
            && (_letters[next].BeginsWord || _letters[next - 1].Sign == '“')
            && char.IsAsciiLetter(_letters[next].Sign);
    }
}
