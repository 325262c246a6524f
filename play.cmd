<# :
@echo off
rem Starts the game. On a fresh machine it first fetches what the game needs and builds it; after that it only starts.
setlocal
set "PLAY_FILE=%~f0"
set "PLAY_HOME=%~dp0"
set "GAME=%PLAY_HOME%src\Desktop\bin\play\Lumora.Desktop"
if "%~1"=="--help" (type "%PLAY_HOME%src\Desktop\help.txt" & exit /b 0)

rem PowerShell gets the path from the environment: an apostrophe in it would end a quoted text.
powershell -NoProfile -ExecutionPolicy Bypass -Command "& ([ScriptBlock]::Create([IO.File]::ReadAllText($env:PLAY_FILE)))"
rem A crash ends with a negative code, which "if errorlevel 1" takes for a success.
if %errorlevel% neq 0 goto failed

if exist "%PLAY_HOME%.dotnet\dotnet.exe" set "PATH=%PLAY_HOME%.dotnet;%PATH%"
rem The program looks for .NET here, and else where its installer puts it.
for %%D in (dotnet.exe) do if exist "%%~dp$PATH:Dhost\fxr" set "DOTNET_ROOT=%%~dp$PATH:D"

rem Without options the game runs by itself, so that this window closes. With them the window stays and shows what the game prints.
if "%~1"=="" (start "" "%GAME%.exe" & exit /b 0)
dotnet "%GAME%.dll" %*
if %errorlevel% equ 0 exit /b 0

:failed
rem After a double click the window would close before the player has read why.
pause
exit /b 1
#>
# The second half is PowerShell: it builds the game when a source file is newer than the program.
$ErrorActionPreference = 'Stop'
Set-Location -LiteralPath $env:PLAY_HOME
$top = [IO.DirectoryInfo]$env:PLAY_HOME
$program = [IO.FileInfo][IO.Path]::Combine($top.FullName, 'src', 'Desktop', 'bin', 'play', 'Lumora.Desktop.dll')

# Get-ChildItem would also walk through all that was built. A folder counts too: its time changes when a file in it goes.
function Test-Newer($folder) {
    foreach ($entry in $folder.EnumerateFileSystemInfos()) {
        if ($entry.Name -eq 'bin' -or $entry.Name -eq 'obj') { continue }
        if ($entry.LastWriteTimeUtc -gt $program.LastWriteTimeUtc) { return $true }
        if ($entry -is [IO.DirectoryInfo] -and (Test-Newer $entry)) { return $true }
    }
    $false
}
$settings = $top.GetFiles('Directory.*') | Where-Object { $_.LastWriteTimeUtc -gt $program.LastWriteTimeUtc }
if ($program.Exists -and -not $settings -and -not (Test-Newer $top.GetDirectories('src')[0])) { exit 0 }

# The graphics library has no build for ARM, where Windows runs programs for x64 too.
function Test-Sdk($dotnet) {
    try { $about = (& $dotnet --info) -join "`n" } catch { return $false }
    $about -match 'RID: +\w+-x64' -and $about -match '(?m)^ *10\.\S+ \['
}
$own = [IO.Path]::Combine($top.FullName, '.dotnet', 'dotnet.exe')
$dotnet = if ([IO.File]::Exists($own)) { $own } else { 'dotnet' }
if (-not (Test-Sdk $dotnet)) {
    Write-Host 'Installing the .NET 10 SDK into .dotnet (once, about 250 MB)...'
    $script = Join-Path $env:TEMP 'dotnet-install.ps1'
    Invoke-WebRequest -UseBasicParsing 'https://dot.net/v1/dotnet-install.ps1' -OutFile $script
    & $script -Channel 10.0 -Architecture x64 -InstallDir (Split-Path $own) -NoPath
    $dotnet = $own
}
Write-Host 'Building the game. The first time this takes some minutes...'
$build = 'publish', 'src/Desktop', '-c', 'Release', '--use-current-runtime', '-p:PublishDir=bin/play/', '-v', 'q', '--nologo'
# Compiled to the end the game starts sooner. Where the compiler for that cannot be had, it plays all the same.
& $dotnet @build '-p:PublishReadyToRun=true'
if ($LASTEXITCODE -ne 0) {
    Write-Host 'Building again, without the part that makes the game start sooner...'
    & $dotnet @build
}
if ($LASTEXITCODE -ne 0) { Write-Host 'The game could not be built. The lines above say why.'; exit 1 }
$program.LastWriteTimeUtc = [DateTime]::UtcNow
exit 0
