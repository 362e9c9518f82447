namespace Zemvora2.DevTools;

/// <summary>Walks through the folders of this machine, and lists in each its sub-folders and the files that fit a pattern.</summary>
public sealed partial class FolderPicker : KzmUI
{
    /// <summary>Passes over what may not be read, and over links, which may lead in a circle.</summary>
    static readonly EnumerationOptions _deep = new()
    {
        RecurseSubdirectories = true,
        AttributesToSkip = FileAttributes.ReparsePoint,
    };

    DirectoryInfo _folder = null!;
    string _pattern = "*";

    /// <summary>A file was pressed, or the folder that shows was selected.</summary>
    public event Action<FileSystemInfo>? Chosen;

    public void Browse(DirectoryInfo folder, string pattern)
    {
        _pattern = pattern;
        Enter(folder);
    }

    /// <summary>The files of the pattern in a folder and in all below it, by path.</summary>
    public List<FileInfo> Gather(DirectoryInfo folder) =>
        [.. folder.EnumerateFiles(_pattern, _deep).OrderBy(file => file.FullName, StringComparer.Ordinal)];

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_select && Directory.Exists(_folder.FullName))
            Chosen?.Invoke(_folder);
        else if (button == BTN_back)
            Enter(_folder.Parent ?? _folder);
        else if (button == BTN_drive)
            Enter(_folder.Root);
    }

    protected override void OnCreate()
    {
        _entries.PictureOf = name => Assets.Sprite(Directory.Exists(PathOf(name)) ? "picker_folder" : "picker_file");
        _entries.Chosen += name =>
        {
            if (Directory.Exists(PathOf(name)))
                Enter(new(PathOf(name)));
            else
                Chosen?.Invoke(new FileInfo(PathOf(name)));
        };
    }

    string PathOf(string name) => Path.Combine(_folder.FullName, name);

    void Enter(DirectoryInfo folder)
    {
        _folder = folder;
        TXT_path.Text = folder.FullName;
        try
        {
            _entries.Show([.. Names(folder.GetDirectories()), .. Names(folder.GetFiles(_pattern))]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            TXT_path.Text = error.Message;
            _entries.Show([]);
        }

        static IEnumerable<string> Names(FileSystemInfo[] entries) => entries.Select(entry => entry.Name).Order();
    }
}
