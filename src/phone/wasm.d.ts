declare module '*.wasm' {
  /** A number that `Asset.fromModule` turns into an address. */
  const fichier: number;
  export default fichier;
}
