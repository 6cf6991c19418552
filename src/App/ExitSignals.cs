using System.Runtime.InteropServices;

namespace App;

/// <summary>Remembers that the system has asked the game to end, which then happens between two frames.</summary>
sealed class ExitSignals : IDisposable
{
    readonly PosixSignalRegistration interrupt, terminate;

    public ExitSignals() => (interrupt, terminate) = (PosixSignalRegistration.Create(PosixSignal.SIGINT, End), PosixSignalRegistration.Create(PosixSignal.SIGTERM, End));

    public bool HasArrived { get; private set; }

    public void Dispose()
    {
        interrupt.Dispose();
        terminate.Dispose();
    }

    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        HasArrived = true;
    }
}
