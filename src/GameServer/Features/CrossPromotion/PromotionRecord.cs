namespace GameServer;

enum PromotionStatus
{
    Progressing = 1,
    Complete = 2,
    Cancelled = 3,
}

/// <summary>A promotion that a player has taken up. Times are Unix milliseconds.</summary>
sealed class PromotionRecord
{
    public string Id { get; set; } = "";
    public int PromotionId { get; set; }
    public int Value { get; set; }

    /// <summary>How it was taken up: plainly, or under a special offer.</summary>
    public int Type { get; set; }
    public PromotionStatus Status { get; set; }
    public long Created { get; set; }
    public long Modified { get; set; }

    /// <summary>Only the records of daily promotions end.</summary>
    public long? Expires { get; set; }
}

/// <summary>The last id that was given to a record of any player.</summary>
sealed class PromotionSerial
{
    public long Last { get; set; }
}
