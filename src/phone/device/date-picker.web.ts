import { declareAbsent, reponseDuBanc } from '../bench';

type Genre = 'date' | 'time';

const BOUTON = 'font:inherit;color:inherit;background:none;border:0;padding:12px 16px';

/** In the browser's own colours, as a phone's dialog is in the phone's. */
const DIALOGUE = `
  <form method="dialog" style="display:grid;gap:24px">
    <input required style="font:inherit;padding:8px;min-width:12em">
    <div style="display:flex;justify-content:flex-end">
      <button type="button" style="${BOUTON}">Annuler</button>
      <button type="submit" value="ok" style="${BOUTON};font-weight:bold">OK</button>
    </div>
  </form>`;

function deux(nombre: number): string {
  return String(nombre).padStart(2, '0');
}

/** What the fields of a browser write and read, in local time. */
function jourDuChamp(date: Date): string {
  return `${String(date.getFullYear()).padStart(4, '0')}-${deux(date.getMonth() + 1)}-${deux(date.getDate())}`;
}

function heureDuChamp(date: Date): string {
  return `${deux(date.getHours())}:${deux(date.getMinutes())}`;
}

function demander(genre: Genre, valeur: string, auPlus: string, onFini: (valeur: string) => void): void {
  const dialogue = document.createElement('dialog');
  dialogue.style.cssText = 'border:0;border-radius:12px;padding:24px 24px 12px;font:16px Karla_400Regular,sans-serif';
  dialogue.innerHTML = DIALOGUE;
  const champ = dialogue.querySelector('input')!;
  champ.type = genre;
  champ.max = auPlus;
  champ.value = valeur;
  champ.ariaLabel = genre === 'date' ? 'Jour' : 'Heure';
  dialogue.querySelector('button')!.addEventListener('click', () => dialogue.close());

  // The browser closes a dialog as Escape goes down: coming up, the key would go back in the page too.
  dialogue.addEventListener('keydown', (touche) => {
    if (touche.key === 'Escape') touche.preventDefault();
  });
  dialogue.addEventListener('keyup', (touche) => {
    if (touche.key !== 'Escape') return;
    touche.stopPropagation();
    dialogue.close();
  });
  dialogue.addEventListener('close', () => {
    dialogue.remove();
    if (dialogue.returnValue === 'ok') onFini(champ.value);
  });
  document.body.append(dialogue);
  dialogue.showModal();
}

export function estLa(): boolean {
  return !declareAbsent('date-picker');
}

export function choisirUnJour(demande: { ouvreSur: Date; auPlusTard: Date; onChoisi: (jour: Date) => void }): boolean {
  if (!estLa()) return false;
  const duBanc = reponseDuBanc('date-picker');
  if (duBanc !== undefined) {
    if (duBanc) demande.onChoisi(duBanc);
    return true;
  }
  demander('date', jourDuChamp(demande.ouvreSur), jourDuChamp(demande.auPlusTard), (jour) =>
    demande.onChoisi(new Date(`${jour}T00:00`)),
  );
  return true;
}

export function choisirUneHeure(demande: { ouvreSur: Date; onChoisie: (heure: Date) => void }): boolean {
  if (!estLa()) return false;
  const duBanc = reponseDuBanc('date-picker');
  if (duBanc !== undefined) {
    if (duBanc) demande.onChoisie(duBanc);
    return true;
  }
  demander('time', heureDuChamp(demande.ouvreSur), '', (heure) =>
    demande.onChoisie(new Date(`${jourDuChamp(demande.ouvreSur)}T${heure}`)),
  );
  return true;
}
