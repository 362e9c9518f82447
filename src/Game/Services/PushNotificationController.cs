namespace Zemvora2;

/// <summary>Reminds players on the phone of what became ready while they were away. A desktop has no such messages.</summary>
public sealed class PushNotificationController : BaseController
{
    public override void InitializeController() { }

    public override void FinalizeController() { }
}
