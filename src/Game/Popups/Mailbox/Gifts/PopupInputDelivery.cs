/*
 * Collects the four delivery fields for a prize message and sends them as one JSON text. SetInfo
 * first fills the form from details the server already holds, asking for them if the model has
 * none. Confirming checks for empty fields, sends the text, and closes only after success.
 */
namespace Zemvora2;

/// <summary>Asks where a prize shall go. What is typed here goes to the server and nowhere else.</summary>
public sealed partial class PopupInputDelivery : KzmPopup
{
    string _messageId = "";

    /// <summary>In the order in which they are sent.</summary>
    (string Key, InputField Input)[] Fields =>
        [("user_name", _receiverName), ("address", _address), ("postal_num", _zipCode), ("phone_num", _phoneNumber)];

    /// <summary>
    /// Read from the model at each use, so the request's callback sees what the answer has brought.
    /// </summary>
    static string StoredDetails => ServerModel.Instance.user_gift_info.data;

    /// <summary>
    /// If the model has neither details nor this message, nothing is requested and the fields stay
    /// untouched.
    /// </summary>
    public void SetInfo(string messageId)
    {
        _messageId = messageId;
        if (StoredDetails.Length > 0)
            ParseData(StoredDetails);
        else if (ServerModel.Instance.message_set.TryGetValue(messageId, out var record))
            RequestStoredDetails(record.event_id);
    }

    void RequestStoredDetails(long eventId)
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.zvevent_gift(
            _ =>
            {
                // The loading sign goes first, even if the popup has been closed meanwhile; only
                // the fields need it alive.
                wait.Dispose();
                if (IsAlive && StoredDetails.Length > 0)
                    ParseData(StoredDetails);
            },
            eventId
        );
    }

    /// <summary>
    /// Unreadable text changes nothing, while readable text without a key empties that field.
    /// </summary>
    void ParseData(string json)
    {
        if (!JsonNode.TryParse(json, out var details))
            return;
        foreach (var (key, input) in Fields)
            input.Text = details.TryGet(key, out var value) ? value.Value : "";
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnConfirm)
            ConfirmData();
    }

    /// <summary>
    /// Reports one field at a time, in this order: with the phone number and post code both empty,
    /// it names the phone number.
    /// </summary>
    string? FirstEmptyField() =>
        _address.Text.Length == 0 ? "ADDRESS"
        : _phoneNumber.Text.Length == 0 ? "PHONE_NUMBER"
        : _zipCode.Text.Length == 0 ? "POST_CODE"
        : _receiverName.Text.Length == 0 ? "RECEIVER_NAME"
        : null;

    void ConfirmData()
    {
        if (FirstEmptyField() is { } name)
        {
            SimplePopup.Confirm<PopupManager>("TITLE_ALARM", "POPUP_INPUT_DELIVERY_ERROR".Locale(name.Locale()));
            return;
        }
        var details = JsonNode.Object();
        // Writes the same keys that ParseData reads, so stored details can fill the form again.
        foreach (var (key, input) in Fields)
            details[key] = input.Text;
        var wait = SimpleLoading.Wait();
        Server.Instance.zvevent_gift_update(OnAnswer, _messageId, details.ToString());

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            // After a failure the form stays open with what was typed, ready for another try.
            if (!isSuccess)
                return;
            PopupManager.Instance.Reserve<PopupEventDollsComplete>();
            Close();
        }
    }
}
