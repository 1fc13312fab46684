// A browser has no safe place for a secret, and no session survives a restart anyway.
const secrets = new Map<string, string>();

export const readSecret = async (service: string) => secrets.get(service) ?? null;
export const saveSecret = async (service: string, secret: string) => {
  secrets.set(service, secret);
};
export const removeSecret = async (service: string) => {
  secrets.delete(service);
};
