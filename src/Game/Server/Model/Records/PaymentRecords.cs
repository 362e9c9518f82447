namespace ServerDatas;

/// <summary>How often a package was bought.</summary>
public sealed class PackageStatus : Record
{
    public string package_id { get; set; } = "";
    public string cnt { get; set; } = "";
    public string tm { get; set; } = "";
}

/// <summary>What was paid for a product this week.</summary>
public sealed class PaymentLogWeek : Record
{
    public string payment_id { get; set; } = "";
    public string count { get; set; } = "";
    public string total { get; set; } = "";
}

/// <summary>What was paid today.</summary>
public sealed class PaymentStatsDaily : Record
{
    public string cnt { get; set; } = "";
    public string price { get; set; } = "";
}

/// <summary>What was paid this month.</summary>
public sealed class PaymentStatsMonthly : Record
{
    public string price { get; set; } = "";
}

/// <summary>What was paid for a product in all.</summary>
public sealed class PaymentStatsTotal : Record
{
    public string payment_id { get; set; } = "";
    public string cnt { get; set; } = "";
    public string created { get; set; } = "";
}
