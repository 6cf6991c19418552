using System.Runtime.InteropServices;
using Engine;

namespace App;

/// <summary>
/// Ends the game after an interrupt or termination signal, or when its terminal or the desktop session is closed, but never in the middle of a frame.
/// </summary>
sealed class ExitSignals : IDisposable
{
    readonly PosixSignalRegistration[] registrations;
    bool hasReceivedSignal;

    public ExitSignals() =>
        registrations = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, End));

    public void QuitOnSignal(World world) => world.Input += () =>
    {
        if (hasReceivedSignal) Engine.App.Quit();
    };

    public void Dispose()
    {
        foreach (var registration in registrations) registration.Dispose();
    }

    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        hasReceivedSignal = true;
    }
}
