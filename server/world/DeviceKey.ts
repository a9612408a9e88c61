export interface DeviceKey {
  user_id: string
  device_id: string
  device_type: string
  algo: string
  public_key: string
}
