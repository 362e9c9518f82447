/*
 * Shows a download as a bar and a line of text. SetData takes the total in kilobytes and has to
 * come first, as OnProgress measures the bytes so far against that total, both in megabytes.
 */
namespace Zemvora2;

/// <summary>How far the download has come.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupExpansionProgress))]
public sealed partial class PopupExpansionProgress : KzmPopup
{
    public const float MIN_WIDTH = 20,
        MAX_WIDTH = 388;
    const float BytesPerMB = 1 << 20;

    float _maxMB;

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupExpansionProgress>(static popup => popup.SetData(38000));

    public override bool OnCloseBackButton() => false;

    public void SetData(float totalKB)
    {
        _maxMB = totalKB / 1024;
        OnProgress(0);
    }

    public void OnProgress(float bytes)
    {
        if (!SDB_loading.IsPlaying)
            SDB_loading.PlayAnimation("loading");
        var megabytes = Math.Min(_maxMB, bytes / BytesPerMB);
        var share = _maxMB > 0 ? megabytes / _maxMB : 0;
        // Half of the total gives 194. Below about 5 % the bar keeps its least width of 20, as it
        // does when the total is zero.
        IMG_gauge.Object.Rect!.Width = Math.Max(share * MAX_WIDTH, MIN_WIDTH);
        TXT_info.Text = StringHelper.Format(
            "{0} ({1:N1} MB / {2:N1} MB)",
            "EXPANSION_DOWNLOADING".Locale(),
            megabytes,
            _maxMB
        );
    }
}
