import AsyncStorage from '@react-native-async-storage/async-storage';

/** Small texts kept between runs. No secrets: those live in the secure store. */
export const setItem = (key: string, text: string) => AsyncStorage.setItem(key, text);
export const getItem = (key: string) => AsyncStorage.getItem(key);
export const removeItem = (key: string) => AsyncStorage.removeItem(key);
