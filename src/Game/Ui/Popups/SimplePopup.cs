using KzmPopupManager;

namespace Zemvora2;

/// <summary>A message with one button (an alert) or two (a confirm); an action runs after it has closed.</summary>
[Popup("LocalPopup/SimplePopup")]
public sealed partial class SimplePopup : KzmPopup
{
}
