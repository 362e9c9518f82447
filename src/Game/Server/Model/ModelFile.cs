using KZMFramework;
using Zemvora2;

namespace KzmGameService;

/// <summary>An encrypted file of one player's model. Its key is made of its name alone, so a moved data folder stays readable.</summary>
readonly record struct ModelFile(string Path)
{
    string Key => "ServerModel/" + System.IO.Path.GetFileName(Path);

    public static ModelFile Named(string name) => new($"{PathManager.localSavePath}/{name.MD5()}.dat");

    /// <summary>None when the file is missing or damaged; damage is logged.</summary>
    public T? Load<T>()
        where T : class => File.Exists(Path) ? FileIOExtension.LoadFromFile<T>(Path, Key) : null;

    /// <summary>None too when the text in it is no JSON object.</summary>
    public JsonNode? LoadJson() => JsonNode.TryParse(Load<string>(), out var node) && node.IsObject ? node : null;

    public FileIOExtension.EReturn Save(object content) => FileIOExtension.SaveAsFile(content, Path, Key);

    public void Delete() => FileIOExtension.DeleteFile(Path);
}
