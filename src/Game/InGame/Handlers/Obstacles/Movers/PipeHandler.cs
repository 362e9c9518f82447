namespace Zemvora2;

public sealed class PipeHandler : UnhurtHandler;
