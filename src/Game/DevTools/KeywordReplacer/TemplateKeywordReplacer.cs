/*
 * Looks for a keyword in the *.xml files below a chosen folder, or replaces it there. The picker
 * hands its choice to OnChosen, which gathers the list of files. Find and FindAndReplace check
 * that a folder was gathered and that their inputs are filled, then pass a handler to ForEachFile.
 * That reads each file anew in every run, while the list stays as it was gathered. Results and
 * errors are added to the log on the screen.
 */
namespace Zemvora2.DevTools;

/// <summary>Finds a keyword in every layout file below a folder, and replaces it if asked to.</summary>
public sealed partial class TemplateKeywordReplacer : KzmUI
{
    public enum LogLevel
    {
        NORMAL = 0,
        WARNING = 1,
        ERROR = 2,
    }

    const string Pattern = "*.xml";
    const int PickButton = 1,
        ReplaceButton = 2,
        FindButton = 3;

    /// <summary>A replacement that holds the keyword would never end.</summary>
    const int MostPasses = 101;

    /// <summary>One that holds it twice doubles the text in each pass, and would fill the memory long before the last.</summary>
    const int LongestText = 16_000_000;

    /// <summary>
    /// Set together with _gatheredFolder. A null folder means that none was gathered yet, while a
    /// folder without matching files leaves an empty list that passes CheckGathered and does
    /// nothing.
    /// </summary>
    List<FileInfo> _files = [];
    string? _gatheredFolder;

    public static string SampleFolder => Device.DataFolder + "/templates";

    /// <summary>
    /// IndexOf counts from 0, so the button at index 1 gives 2, which replaces. A button outside
    /// the list gives 0, which does nothing.
    /// </summary>
    public override void OnButtonEvent(Button button) =>
        OnClickButton(button == BTN_folder ? PickButton : BTN_numbered.IndexOf(button) + 1);

    public void OnClickButton(int number)
    {
        // While the picker is open the numbers are ignored, so no run starts on the old list
        // behind it.
        if (_picker.Object.ActiveSelf)
            return;
        if (number == PickButton)
            _picker.SetActive(true);
        else if (number == ReplaceButton)
            FindAndReplace();
        else if (number == FindButton)
            Find();
    }

    protected override void OnCreate()
    {
        _picker.Chosen += OnChosen;
        // CreateDirectory also returns a folder that is there already, so the picker has a place
        // to start even on the first run.
        _picker.Browse(Directory.CreateDirectory(SampleFolder), Pattern);
        _picker.SetActive(false);
    }

    void OnChosen(FileSystemInfo choice)
    {
        if (choice is not DirectoryInfo folder)
        {
            WriteLog("Please select a folder, not a file.", LogLevel.WARNING);
            return;
        }

        _picker.SetActive(false);
        // The same folder chosen again keeps the list that was gathered before.
        if (folder.FullName == _gatheredFolder)
            return;
        _files = _picker.Gather(folder);
        _gatheredFolder = folder.FullName;
        WriteLog($"Find ({_files.Count}) files in ({folder.Name}) Folder.");
    }

    void FindAndReplace()
    {
        if (!CheckGathered())
            return;
        if (INP_find.Text.IsNullOrEmpty() || INP_replace.Text.IsNullOrEmpty())
            WriteLog("Please Input Find and Replace Keyword!", LogLevel.ERROR);
        else
            ForEachFile(Replace);
    }

    void Find()
    {
        if (!CheckGathered())
            return;
        if (INP_find.Text.IsNullOrEmpty())
        {
            WriteLog("Please Input Find Keyword!", LogLevel.ERROR);
            return;
        }
        ForEachFile(
            (file, text) =>
            {
                if (text.Contains(INP_find.Text, StringComparison.Ordinal))
                    WriteLog($"<color=#0000FF>Found the String from the {file.FullName} top</color>");
            }
        );
    }

    bool CheckGathered()
    {
        if (_gatheredFolder is null)
            WriteLog("No template files were found. Pick a folder first.", LogLevel.WARNING);
        return _gatheredFolder is not null;
    }

    /// <summary>Ends at the first file that is empty, or can't be read or written.</summary>
    void ForEachFile(Action<FileInfo, string> handle)
    {
        // Each file is handled before the next is read, so those replaced before an error stay
        // replaced.
        try
        {
            foreach (var file in _files)
            {
                var text = File.ReadAllText(file.FullName);
                if (text == "")
                {
                    WriteLog($"Failed to read {file.Name} file", LogLevel.ERROR);
                    return;
                }
                handle(file, text);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            WriteLog(error.Message, LogLevel.ERROR);
        }
    }

    void Replace(FileInfo file, string text)
    {
        var (keyword, replacement) = (INP_find.Text, INP_replace.Text);
        var passes = 0;
        // Searches the result again, because a replacement can form the keyword anew: "aa" to "a"
        // turns "aaaa" into "aa" and then "a". That makes 2 passes, which counts rounds and not
        // hits.
        for (; passes < MostPasses && text.Contains(keyword, StringComparison.Ordinal); passes++)
        {
            // Works out the next length before the text is built: 3 hits of "ab" replaced by
            // "abab" add 3 * 2 = 6 characters. The product is a long so that it can't overflow an
            // int, and it is negative when the replacement is shorter.
            var growth = (long)text.AsSpan().Count(keyword) * (replacement.Length - keyword.Length);
            if (growth > 0 && text.Length + growth > LongestText)
            {
                WriteLog($"{file.Name} would grow without end, and stays as it is", LogLevel.ERROR);
                return;
            }
            text = text.Replace(keyword, replacement, StringComparison.Ordinal);
        }

        if (passes == 0)
            return;
        // Reaching the limit only warns; the text as it stands after the last pass is still
        // written.
        if (passes == MostPasses)
            WriteLog($"Too Many ({passes}) Keyword in {file.Name}", LogLevel.WARNING);
        SafeFile.Write(file.FullName, text);
        WriteLog($"<color=#0000FF>Replaced All : {passes} occurrences was placed in {file.FullName}</color>");
    }

    void WriteLog(string text, LogLevel level = LogLevel.NORMAL)
    {
        var line = level switch
        {
            LogLevel.ERROR => $"<color=#FF0000>[ERROR] {text}</color>",
            LogLevel.WARNING => $"<color=#FFFF00>[WARNING] {text}</color>",
            _ => text,
        };
        TXT_log.Text = TXT_log.Text == "" ? line : $"{TXT_log.Text}\n{line}";
    }
}
