<# :
@echo off
rem Starts the game. On a fresh machine it first fetches what the game needs and builds it; after that it only starts.
setlocal
set "PLAY_HOME=%~dp0"
for %%A in (%*) do if "%%~A"=="--help" (type "%PLAY_HOME%src\Desktop\help.txt" & exit /b 0)
powershell -NoProfile -ExecutionPolicy Bypass -Command "Invoke-Expression ([IO.File]::ReadAllText('%~f0'))"
if errorlevel 1 exit /b 1
set "DOTNET=dotnet"
if exist "%PLAY_HOME%.dotnet\dotnet.exe" set "DOTNET=%PLAY_HOME%.dotnet\dotnet.exe"
"%DOTNET%" "%PLAY_HOME%src\Desktop\bin\play\Lumora.Desktop.dll" %*
exit /b %errorlevel%
#>
# The second half is PowerShell: it finds or installs the SDK and builds when a source file is newer than the program.
$ErrorActionPreference = 'Stop'
Set-Location $env:PLAY_HOME
$program = 'src\Desktop\bin\play\Lumora.Desktop.dll'
$own = Join-Path $env:PLAY_HOME '.dotnet\dotnet.exe'
function Test-Sdk($dotnet) { try { (& $dotnet --list-sdks) -match '^10\.' } catch { $false } }
$dotnet = if (Test-Path $own) { $own } else { 'dotnet' }
if (-not (Test-Sdk $dotnet)) {
    Write-Host 'Installing the .NET 10 SDK into .dotnet (once, about 250 MB)...'
    $script = Join-Path $env:TEMP 'dotnet-install.ps1'
    Invoke-WebRequest -UseBasicParsing 'https://dot.net/v1/dotnet-install.ps1' -OutFile $script
    & $script -Channel 10.0 -InstallDir '.dotnet' -NoPath
    $dotnet = $own
}
$built = if (Test-Path $program) { (Get-Item $program).LastWriteTimeUtc } else { [DateTime]::MinValue }
$newer = Get-ChildItem -Recurse src, Directory.*.props | Where-Object { $_.FullName -notmatch '\\(bin|obj)(\\|$)' -and $_.LastWriteTimeUtc -gt $built } | Select-Object -First 1
if ($newer) {
    Write-Host 'Building the game...'
    $build = 'publish', 'src\Desktop', '-c', 'Release', '--use-current-runtime', '-o', 'src\Desktop\bin\play', '-v', 'q', '--nologo', '-clp:ErrorsOnly'
    # Compiled to the end the game starts sooner. Where the compiler for that cannot be had, it plays all the same.
    & $dotnet @build '-p:PublishReadyToRun=true' | Out-Null
    if ($LASTEXITCODE -ne 0) { & $dotnet @build }
    if ($LASTEXITCODE -ne 0) { Write-Host 'The game could not be built. The lines above say why.'; exit 1 }
    (Get-Item $program).LastWriteTimeUtc = [DateTime]::UtcNow
}
exit 0
