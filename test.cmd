@echo off
cd /d "%~dp0"
dotnet build Quorvex.slnx -c Release -v quiet --nologo -clp:NoSummary || exit /b 1
dotnet test --solution Quorvex.slnx -c Release --no-build %*
