/*
 * Replaces the tags in a message template with values taken from the message. Fill walks the Tags
 * table in order and calls a tag's function only when the text contains that tag, so a message
 * without a reward tag doesn't have its Item read here.
 */
using ServerStatics;

namespace Zemvora2.ClientDatas;

public partial class Message
{
    /// <summary>The tags that the templates of messages may hold.</summary>
    public static class MessageStringParse
    {
        public const string NoticeRemainDay = "[notice_remain_day]";

        static readonly (string Tag, Func<Message, string> Value)[] Tags =
        [
            ("[sender]", static message => Markup.Escape(message.SenderNickname)),
            ("[reward_name]", static message => message.Item.name),
            ("[reward_value]", static message => Digits(message.Item.item_count)),
            ("[reward]", static message => GoodsText.Phrase(message.Item)),
            ("[day]", static message => Digits(message.Day)),
            ("[event_name]", static message => $"{(EGameEventId)message.EventId}_NAME".ToUpperInvariant().Locale()),
            (NoticeRemainDay, ParseFunc_Notice_Remain_Day),
        ];

        public static string Fill(string template, Message message)
        {
            // Each round works on the result of the one before, and Replace covers repeated tags.
            foreach (var (tag, value) in Tags)
                if (template.Contains(tag))
                    template = template.Replace(tag, value(message));
            return template;
        }

        /// <summary>Whole days until the message's notice ends; empty when it has none.</summary>
        public static string ParseFunc_Notice_Remain_Day(Message message)
        {
            if (message.ServerData is not { } record || Statics.Instance.GetMsgNotice(record) is not { } notice)
                return "";
            var end = TimeManager.GetTimeFromUnixTimeStamp(notice.notice_end, isMilliSeconds: false);
            // Days drops the fraction: 2 days and 23 hours give 2, and the last 23 hours give 0. A
            // notice that ended 30 hours ago gives -1.
            return Digits((end - TimeManager.GetUtcNow()).Days);
        }

        static string Digits(int number) => $"{number}";
    }
}
