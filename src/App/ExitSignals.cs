using System.Runtime.InteropServices;
using Engine;

namespace App;

/// <summary>Ends the game after an interrupt or termination signal, but never in the middle of a frame.</summary>
sealed class ExitSignals : IDisposable
{
    readonly PosixSignalRegistration interrupt, terminate;
    bool hasArrived;

    public ExitSignals() => (interrupt, terminate) = (PosixSignalRegistration.Create(PosixSignal.SIGINT, End), PosixSignalRegistration.Create(PosixSignal.SIGTERM, End));

    public void QuitFrom(World world) => world.Input += () =>
    {
        if (hasArrived) Engine.App.Quit();
    };

    public void Dispose()
    {
        interrupt.Dispose();
        terminate.Dispose();
    }

    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        hasArrived = true;
    }
}
