using System.Runtime.InteropServices;
using Engine;

namespace App;

/// <summary>Ends the game after an interrupt or termination signal, but never in the middle of a frame.</summary>
sealed class ExitSignals : IDisposable
{
    readonly PosixSignalRegistration interrupt, terminate;
    bool hasReceivedSignal;

    public ExitSignals() =>
        (interrupt, terminate) = (PosixSignalRegistration.Create(PosixSignal.SIGINT, End), PosixSignalRegistration.Create(PosixSignal.SIGTERM, End));

    public void QuitOnSignal(World world) => world.Input += () =>
    {
        if (hasReceivedSignal) Engine.App.Quit();
    };

    public void Dispose()
    {
        interrupt.Dispose();
        terminate.Dispose();
    }

    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        hasReceivedSignal = true;
    }
}
