namespace Zemvora2;

/// <summary>One of several buttons that report to one handler, each with its label.</summary>
[Control("GroupButtonBlock", With = "Image Button Text")]
public sealed class GroupButtonBlock : ButtonBlock
{
    public Action<string>? OnClickButtonDelegate { get; set; }

    protected override void OnCreate() => AddListener(OnClick);

    public void OnClick() => OnClickButtonDelegate?.Invoke(text);
}
