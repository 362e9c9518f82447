namespace ServerDatas;

/// <summary>How often a package was bought.</summary>
public sealed class PackageStatus : KzmServerModelDataBase
{
    public string package_id { get; set => Set(ref field, value); } = "";
    public string cnt { get; set => Set(ref field, value); } = "";
    public string tm { get; set => Set(ref field, value); } = "";
}

/// <summary>What was paid for a product this week.</summary>
public sealed class PaymentLogWeek : KzmServerModelDataBase
{
    public string payment_id { get; set => Set(ref field, value); } = "";
    public string count { get; set => Set(ref field, value); } = "";
    public string total { get; set => Set(ref field, value); } = "";
}

/// <summary>What was paid today.</summary>
public sealed class PaymentStatsDaily : KzmServerModelDataBase
{
    public string cnt { get; set => Set(ref field, value); } = "";
    public string price { get; set => Set(ref field, value); } = "";
}

/// <summary>What was paid this month.</summary>
public sealed class PaymentStatsMonthly : KzmServerModelDataBase
{
    public string price { get; set => Set(ref field, value); } = "";
}

/// <summary>What was paid for a product in all.</summary>
public sealed class PaymentStatsTotal : KzmServerModelDataBase
{
    public string payment_id { get; set => Set(ref field, value); } = "";
    public string cnt { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = "";
}
