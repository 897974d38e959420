/*
 * Picks one role from the arguments and exits with 0, the tour's own result, or 2 for a
 * StartException.
 */
using KZ.Tour;

try
{
    var options = new TourOptions(args);
    if (options.Has("--help")) Console.WriteLine(TourOptions.Usage);
    else if (options.Has(GuestSide.Option)) GuestSide.Be(options);
    else if (options.Has(LineProcess.ChildOption)) LineProcess.BeChild(options);
    else return await new Tour(options.Checked()).Run();
    return 0;
}
catch (StartException reason)
{
    Console.Error.WriteLine(reason.Message);
    return 2;
}
