export {};

const names: string[] = await (await fetch('/host/games')).json();
document.querySelector('#games')!.textContent = names.join(', ') || 'No games yet';
