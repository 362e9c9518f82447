namespace GameServer;

// What a feature can declare. Each marks a static method, public or not; Features collects them.

/// <summary>Marks <c>void (Call)</c>, which serves a call. The path is in lower case, without its version: "item/use".</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
sealed class ApiAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>
/// Marks <c>JsonNode? (Player)</c> or <c>JsonNode? (Call)</c>, which writes the record that <see cref="Answer.Show"/> names.
/// It runs after all calls of a request and changes nothing; null leaves the record out.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class RecordAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Marks <c>void (Call, int subId, int count)</c>, which gives the goods "type:sub id:count" of one type.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
sealed class GoodsKindAttribute(int type) : Attribute
{
    public int Type => type;
}

/// <summary>
/// Marks <c>void (Call, TEvent)</c>, which runs inside the call that raises such an event, <see cref="LoggedIn"/> or
/// <see cref="StagePlayed"/> for example. Hooks run in the order of their classes' names.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class HookAttribute : Attribute;

/// <summary>Marks <c>WebAnswer (WebCall)</c>, which serves a plain web address. A path that ends in "/" serves all below it.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
sealed class WebRouteAttribute(string method, string path) : Attribute
{
    public string Method => method;
    public string Path => path;
}
