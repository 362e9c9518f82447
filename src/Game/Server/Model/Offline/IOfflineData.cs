namespace KzmGameService;

/// <summary>What the game has changed by itself, gathered to be reported in one request.</summary>
public interface IOfflineData
{
    /// <summary>The changes of goods, one after another.</summary>
    string goodsActionLog { get; }

    /// <summary>A JSON object: the latest state of each changed member of the model.</summary>
    string? data { get; }

    /// <summary>When the hearts last changed, in unix milliseconds.</summary>
    double heartTM { get; }

    /// <summary>When the package last changed, in unix seconds.</summary>
    double timeStamp { get; }

    /// <summary>The package's number among the player's.</summary>
    int logIndex { get; }

    /// <summary>How many members the data have.</summary>
    int count { get; }

    void Update(string goodsLog, JsonNode changes, double timeStamp, double heartTM, int logIndex);

    /// <summary>It holds something to report.</summary>
    bool IsVailed();

    string? GetBase64CompressedString();
}

/// <summary>The goods of the log.</summary>
public enum EGoods
{
    NONE = 0,
    CASH = 1,
    ITEM = 3,
    HEART = 5,
    STAR = 8,
}
