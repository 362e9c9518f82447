using System.Runtime.InteropServices;
using Engine;

namespace Zemvora2.Desktop;

/// <summary>Lets the system's request to end close the game as its window does, with everything saved. A second one ends it at once.</summary>
sealed class EndSignals : IDisposable
{
    readonly GameWindow _window;
    readonly PosixSignalRegistration[] _registrations;

    public EndSignals(GameWindow window)
    {
        _window = window;
        _registrations =
        [
            PosixSignalRegistration.Create(PosixSignal.SIGTERM, End),
            PosixSignalRegistration.Create(PosixSignal.SIGINT, End),
        ];
    }

    public void Dispose()
    {
        foreach (var registration in _registrations)
            registration.Dispose();
    }

    void End(PosixSignalContext signal)
    {
        signal.Cancel = !_window.IsAskedToClose;
        _window.IsAskedToClose = true;
    }
}
