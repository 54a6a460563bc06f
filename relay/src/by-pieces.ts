const OCTETS_PAR_MORCEAU = 64_000;

function* morceauxDe(textes: Iterable<string>): Generator<Uint8Array, void> {
  let texte = '';
  for (const suite of textes) {
    texte += suite;
    if (texte.length < OCTETS_PAR_MORCEAU) continue;
    const octets = Buffer.from(texte);
    texte = '';
    for (let debut = 0; debut < octets.length; debut += OCTETS_PAR_MORCEAU) {
      yield octets.subarray(debut, debut + OCTETS_PAR_MORCEAU);
    }
  }
  yield Buffer.from(texte);
}

/** JSON that leaves as fast as the phone takes it. Each text is asked for when those before it have left. */
export function jsonParMorceaux(textes: Iterable<string>): Response {
  const morceaux = morceauxDe(textes);
  // Begun here, so that whoever is refused hears it, and what `textes` holds is given back even if nobody listens.
  let suite = morceaux.next();
  const flux = new ReadableStream<Uint8Array>(
    {
      pull(sortie) {
        if (suite.done) return sortie.close();
        sortie.enqueue(suite.value);
        suite = morceaux.next();
      },
      cancel: () => void morceaux.return(),
    },
    { highWaterMark: 0 },
  );
  return new Response(flux, { headers: { 'content-type': 'application/json' } });
}
