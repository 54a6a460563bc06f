/** Some phone questions are never answered: after `duree` ms, `sinon` stands in for the answer. */
export function auPlus<T>(duree: number, attente: Promise<T>, sinon: T): Promise<T> {
  return new Promise((repondre, echouer) => {
    const minuterie = setTimeout(() => repondre(sinon), duree);
    attente.then(repondre, echouer).finally(() => clearTimeout(minuterie));
  });
}
