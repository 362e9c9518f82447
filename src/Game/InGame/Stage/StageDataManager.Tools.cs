using System.Text.Json;
using KZMFramework;

namespace Zemvora2;

// Stage files of tools that edit maps. The game itself reads and writes none of them.
partial class StageDataManager
{
    const string Compressed = "Compressed";

    static readonly JsonSerializerOptions _indented = new() { WriteIndented = true };

    /// <summary>The last file that <see cref="LoadFilePathData"/> read.</summary>
    public string? FilePath { get; private set; }

    static string ConvertedFolder(EWorldType world) =>
        $"Json/zemvora2Map/Converted/{world.ToString().ToLowerInvariant()}/";

    static JsonNode ReadDocument(string text, bool isCompressed) =>
        isCompressed
            ? CompressedJson.Read(text) ?? throw new FormatException("The text is no compressed JSON document")
            : JsonNode.Parse(text);

    static void WriteDocument(string path, JsonNode json, bool isCompressed)
    {
        var text = isCompressed
            ? CompressedJson.Write(json)
            : JsonSerializer.Serialize(JsonElement.Parse(json.ToString()), _indented);
        if (FileHelper.WriteAllText(path, text))
            KzmDebug.Log($"SaveDataFile : {path}");
    }

    // --- converted records -----------------------------------------------------

    public bool LoadFilePathData(string path, EWorldType world)
    {
        if (!FileHelper.TryReadAllText(path, out var text))
            return false;
        FilePath = path;
        Parse(text, path.Contains(Compressed), world);
        return true;
    }

    public void Parse(string text, bool isCompressed, EWorldType world)
    {
        var stage = new LocalStageData();
        stage.Bind(ReadDocument(text, isCompressed), world);
        AddStage(stage, world);
    }

    /// <summary>A stage that came with the program, if it has that one.</summary>
    public void LoadPackagedStageFile(int stage, EWorldType world, bool isCompressed)
    {
        var path = Path.Combine(
            Device.ShippedFolder,
            $"{ConvertedFolder(world)}StageData{(isCompressed ? Compressed : "")}{stage}.txt"
        );
        if (File.Exists(path) && FileHelper.TryReadAllText(path, out var text))
            Parse(text, isCompressed, world);
    }

    /// <summary>The first stage of a file with a list of them.</summary>
    public LocalStageData? LoadSingleData(string path)
    {
        if (
            !FileHelper.TryReadAllText(path, out var text)
            || ReadDocument(text, path.Contains(Compressed))["stage"].Items is not [var first, ..]
        )
            return null;
        var stage = new LocalStageData();
        stage.Bind(first, GetWorldType());
        return stage;
    }

    public void SaveZemvora2DataFile(LocalStageData stage, EWorldType world)
    {
        var folder = $"{PathManager.localSavePath}/Resources/{ConvertedFolder(world)}";
        DirectoryHelper.CreateDirectory(folder);
        var json = stage.ExportZemvora2();
        WriteDocument($"{folder}StageDataCompressed{stage.index}.txt", json, isCompressed: true);
        WriteDocument($"{folder}StageData{stage.index}.txt", json, isCompressed: false);
    }

    // --- records of stage files --------------------------------------------------

    public JsonNode ExportStageToJson(LocalStageData stage) => stage.Export();

    JsonNode ListOf(IEnumerable<LocalStageData> stages) =>
        StageJson.Holding("stage", JsonNode.Array(stages.Select(ExportStageToJson)));

    /// <summary>Writes the current world's catalogue, whose stages must be numbered from 1 without a gap.</summary>
    public void SaveDataFile(string path, bool isCompressed)
    {
        var stages = Enumerable.Range(1, currentStageDic.Count).Select(number => currentStageDic[number]);
        var file = isCompressed ? path.Replace("StageData", "StageDataCompressed.txt") : $"{path}.txt";
        WriteDocument(file, ListOf(stages), isCompressed);
    }

    public void ExportMergeDataFile(string path, List<LocalStageData> stages, bool isCompressed)
    {
        if (stages.Count == 0)
            return;
        var file = isCompressed ? path.Replace("StageData_merged", "StageDataCompressed_merged.txt") : $"{path}.txt";
        WriteDocument(file, ListOf(stages), isCompressed);
    }

    /// <summary>A stage of the catalogue as compressed text. It becomes stage 1, there as well.</summary>
    public string GetStageData(int stageIndex)
    {
        if (!currentStageDic.TryGetValue(stageIndex, out var stage))
            return "";
        stage.index = 1;
        return CompressedJson.Write(ListOf([stage]));
    }

    /// <summary>Puts an edited stage into the catalogue and selects it.</summary>
    public void SaveStageData(LocalStageData stage) => _targetStageData = currentStageDic[stage.index] = stage;

    /// <summary>Does so and makes it ready for play.</summary>
    public void SetStageData(LocalStageData stage)
    {
        SaveStageData(stage);
        SetStageInfo();
    }
}
