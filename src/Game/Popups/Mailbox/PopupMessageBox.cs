using System.Globalization;
using KzmGameService;
using R3;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>The mailbox, with a list of messages from friends and one of gifts.</summary>
public sealed partial class PopupMessageBox : KzmPopup
{
    IDisposable? _listening;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        _listening = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(static key => key == KzmServerModel.EServerModelUpdateEventKey.message_set)
            .Subscribe(_ => Refresh());
        TOG_tabs[0].IsOn = true;
    }

    protected override void OnDestroy() => _listening?.Dispose();

    void Refresh()
    {
        var messages = MessageManager.Instance.GetMessages().ToLookup(static message => message.TabType);
        foreach (var (i, tab) in ((Message.ETabType[])[Message.ETabType.Message, Message.ETabType.Gift]).Index())
        {
            TXT_counts[i].Text = messages[tab].Count().ToString(CultureInfo.InvariantCulture);
            TXT_counts[i].SetActive(messages[tab].Any());
            if (!TOG_tabs[i].IsOn)
                continue;
            _list.Show([
                .. messages[tab]
                    .OrderBy(static message => message.ExpireAt ?? DateTime.MaxValue)
                    .ThenBy(static message => message.MessageType),
            ]);
            OBJ_empty.SetActive(!messages[tab].Any());
        }
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle.IsOn)
            Refresh();
    }

    public override void OnButtonEvent(Button button) => Exit();
}
