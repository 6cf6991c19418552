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
    // Uses the format that the build recognises as an error with a file.
    Console.Error.WriteLine($"{args[0]} : error WEAVE001: {e.Message}");
    return 1;
}
