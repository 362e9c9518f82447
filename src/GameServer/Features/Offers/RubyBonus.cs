namespace GameServer;

/// <summary>While rubies are sold with a bonus, each such purchase also brings a letter with a few more.</summary>
static class RubyBonus
{
    [Hook]
    static void MailExtra(Call call, PaymentAccepted accepted)
    {
        var isBonusProduct = accepted.Payment.Text("event_id") == $"ge_{(int)EventKind.RubyBonus}";
        if (isBonusProduct && call.Tables.Calendar.Live(EventKind.RubyBonus, accepted.BegunAt) is { } run)
            Goods.Mail(call, run.Settings.Text("additional_item_ids"), Mailbox.RubyBonus);
    }
}
