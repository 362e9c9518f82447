namespace Zemvora2.ClientDatas;

/// <summary>The mailbox's offer of a rewarded video. The server knows nothing of it.</summary>
public sealed class Message_Ads : Message
{
    public override EMessageType MessageType => EMessageType.ADS;
}
