import { cardPicture, titles } from '#apps/host/titles';
import { stepList } from './stepList';

const games: string[] = await (await fetch('/host/games')).json();

for (const game of games) {
  const { name, about } = titles[game] ?? { name: game, about: '' };
  const card = document.createElement('a');
  card.className = 'sheet';
  card.href = `/play/${game}`;
  const picture = new Image();
  picture.src = cardPicture(game);
  picture.alt = '';
  const title = document.createElement('h2');
  title.textContent = name;
  const text = document.createElement('p');
  text.textContent = about;
  const play = document.createElement('span');
  play.className = 'button';
  play.textContent = 'Play';
  card.append(picture, title, text, stepList(game), play);
  document.querySelector('#games')?.append(card);
}
