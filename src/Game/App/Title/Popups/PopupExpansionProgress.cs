namespace Zemvora2;

/// <summary>How far the download has come.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupExpansionProgress))]
public sealed partial class PopupExpansionProgress : KzmPopup
{
    const float BytesPerMB = 1 << 20;

    float _maxMB;

    public override bool OnCloseBackButton() => false;

    public void SetData(int totalKB)
    {
        _maxMB = totalKB / 1024f;
        OnProgress(0);
    }

    public void OnProgress(long bytes)
    {
        var megabytes = Math.Min(_maxMB, bytes / BytesPerMB);
        GAU_gauge.Value = megabytes / _maxMB;
        TXT_info.Text = "EXPANSION_DOWNLOADING".Locale(megabytes, _maxMB);
    }
}
