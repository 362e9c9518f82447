/*
 * Carries out on a desktop the plug-in actions that have a counterpart there. The base class logs
 * the request, calls Perform and sends the answer; Perform only acts and adds fields to the
 * result. An action without a case here does nothing and is still answered with status 0.
 */
using KZM_Common;
using static KZM_Common.KzmNativeStringKeys;

namespace Zemvora2.StandIns;

/// <summary>Does of the plug-in's work what a desktop can: clipboard, notifications, language and free space.</summary>
public sealed class CorvialtaPluginForDesktop : CorvialtaPluginForEditor
{
    const long BytesPerMegabyte = 1 << 20;

    public DesktopNotifications Notifications { get; } = new();

    /// <summary>A desktop has none of the phone's other apps.</summary>
    public override bool IsInstalled(string packageName) => false;

    protected override void Perform(KzmNativeAction action, JsonNode request, JsonNode result)
    {
        switch (action)
        {
            case KzmNativeAction.SET_TEXT_TO_SYSTEM_CLIPBOARD:
                Clipboard.Text = request[Params.text].Value;
                break;
            case KzmNativeAction.LOCAL_NOTIFICATION_ADD:
                // The request's time is taken as seconds from now, and a waiting reminder with the
                // same alarmId is replaced.
                Notifications.Add(
                    new(
                        request[Params.alarmId].AsInt,
                        request[Params.time].AsInt,
                        request[Params.title].Value,
                        request[Params.message].Value
                    )
                );
                break;
            case KzmNativeAction.LOCAL_NOTIFICATION_CANCEL:
                Notifications.Cancel(request[Params.alarmId].AsInt);
                break;
            case KzmNativeAction.LOCAL_NOTIFICATION_ALL_CANCEL:
                Notifications.CancelAll();
                break;
            case KzmNativeAction.GET_LANGUAGE:
                result[Params.language] = ServerStatics.LocaleCode.Of(Device.Language);
                break;
            case KzmNativeAction.GET_STORAGE_SPACE:
                AddFreeSpace(result);
                break;
        }
    }

    static void AddFreeSpace(JsonNode result)
    {
        try
        {
            // Whole-number division rounds down, so 1.9 megabytes are reported as 1.
            result[Params.free_space_mb] = new DriveInfo(Device.DataFolder).AvailableFreeSpace / BytesPerMegabyte;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            // The exception ends here, so the answer still goes out, with status 0 and without
            // free_space_mb.
            Log.Warning($"The free space is unknown: {error.Message}");
        }
    }
}
