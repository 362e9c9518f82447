using KzmGameService;
using KzmGameService.Server;

namespace ServerDatas;

/// <summary>A call as an entry of a batch. It shares its arguments with the next call, so it is published at once.</summary>
public sealed class Batch(string api, IReadOnlyDictionary<EServerRequestParameter, object?> argDic)
{
    /// <summary>Path and version, as in "/item/use/v1".</summary>
    public string api { get; } = api;
    public IReadOnlyDictionary<EServerRequestParameter, object?> argDic { get; } = argDic;

    public JsonNode PublishToJsonClass()
    {
        var (entry, args) = (JsonNode.Object(), JsonNode.Object());
        foreach (var (key, value) in RequestForm.AsTexts(argDic))
            args[key] = value;
        entry["args"] = args;
        entry["api"] = api;
        return entry;
    }
}
