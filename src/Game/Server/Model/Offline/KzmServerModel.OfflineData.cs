/*
 * Defines a log entry for a goods change and the package in which such entries and changed members
 * wait for the server. Update merges a new batch into the package, which IStoredObject carries to
 * and from a file. The log is kept as joined text, the members as JSON text.
 */
using KZMFramework;
using Zemvora2;

namespace KzmGameService;

public abstract partial class KzmServerModel
{
    public readonly record struct GoodsActionLog(
        int actionId,
        int id,
        int subId,
        long resultCount,
        long countDiff,
        double timeStamp
    )
    {
        /// <summary>
        /// The closing semicolon lets entries be joined without a separator; a drop from 5 to 4 can
        /// read 3:1:0:4:-1:7000;
        /// </summary>
        public override string ToString() =>
            FormattableString.Invariant($"{actionId}:{id}:{subId}:{resultCount}:{countDiff}:{timeStamp:0};");
    }

    public sealed class OfflineData : IOfflineData, IStoredObject
    {
        public string goodsActionLog { get; private set; } = "";
        public string? data { get; private set; } = "";
        public double heartTM { get; private set; }
        public double timeStamp { get; private set; }
        public int logIndex { get; private set; }
        public int count { get; private set; }

        /// <summary>
        /// Parsed anew on each read, so an edit lasts only once it is written back to data.
        /// </summary>
        JsonNode Members => JsonNode.TryParse(data, out var members) && members.IsObject ? members : JsonNode.Object();

        public void Update(string goodsLog, JsonNode changes, double timeStamp, double heartTM, int logIndex)
        {
            var members = Members;
            // A newer value replaces the older one under its key, whereas log entries add up.
            foreach (var (key, value) in changes.Members)
                members[key] = value;
            goodsActionLog += goodsLog;
            (this.heartTM, this.timeStamp, this.logIndex) = (heartTM, timeStamp, logIndex);
            count = members.Count;
            data = members.ToString();
        }

        public bool IsVailed() => !goodsActionLog.IsNullOrEmpty() || count > 0;

        public string? GetBase64CompressedString() => data is null ? null : CompressedJson.Write(Members);

        JsonNode IStoredObject.Encode() => JsonFields.Of(typeof(OfflineData)).Write(this);

        void IStoredObject.Decode(JsonNode node)
        {
            JsonFields.Of(typeof(OfflineData)).Read(this, node);
            if (goodsActionLog.IsNullOrEmpty())
                goodsActionLog = ""; // an empty text is stored as null, and entries are appended to it
        }
    }
}
