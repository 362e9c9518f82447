namespace ServerStatics
{
    /// <summary>Settings that the server gives as key and value.</summary>
    public sealed class Systems
    {
        public string Get(string key, string missing) => missing;
    }
}

namespace Zemvora2
{
    public sealed partial class Statics
    {
        public ServerStatics.Systems systems { get; } = new();
    }
}
