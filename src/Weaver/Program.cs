using Weaver;

if (args.Length != 2)
{
    Console.Error.WriteLine("usage: Weaver ASSEMBLY FILE-THAT-LISTS-ITS-REFERENCES");
    return 2;
}

try
{
    AssemblyWeaver.Weave(args[0], File.ReadAllLines(args[1]));
    return 0;
}
catch (Exception e)
{
    // Uses the error format that the build recognises, so that the build reports the message as an error and names the file.
    Console.Error.WriteLine($"{args[0]} : error WEAVE001: {e.Message}");
    return 1;
}
