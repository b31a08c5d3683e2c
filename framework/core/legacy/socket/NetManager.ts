/** The garden's network manager. The host owns the connections to the servers, so there is nothing to start. */
export class NetManager {
  async init(): Promise<void> {}
}
