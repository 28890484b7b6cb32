/*
 * Runs the shared entry point as the maker flavour, returning its exit code.
 */
using Korvex.Engine;
using Vantor;

return GameProgram.Run(BuildFlavour.Maker, args);
