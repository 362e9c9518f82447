namespace Zemvora2;

/// <summary>Requests that use coupons up.</summary>
static class CouponMail
{
    /// <summary>Sends the entries under the loading overlay and reads the mailbox anew. Without an answer the old letters stay.</summary>
    public static void Send(JsonNode[] entries, Action<bool>? done)
    {
        var mailbox = ServerModel.Instance.message_set;
        var letters = mailbox.ToList();
        mailbox.Clear(); // an answer only adds

        var overlay = SimpleLoading.Wait();
        var list = Server.Instance.message_list(null, reset_stat: false, msg_tm: 0, isBatch: true);
        Server.Instance.batch(OnAnswer, [.. entries, list]);

        void OnAnswer(bool isSuccess)
        {
            overlay.Dispose();
            if (!isSuccess)
                letters.ForEach(letter => mailbox.TryAdd(letter.Key, letter.Value));
            done?.Invoke(isSuccess);
        }
    }
}
