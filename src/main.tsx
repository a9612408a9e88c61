import './core/theme/theme.css'
import './platform/olderEngines'
import { bootstrapApp } from '@/app/bootstrapApp'

if (import.meta.env.DEV && window.location.pathname === '/dev/components') {
  void import('./dev/showComponents').then(({ showComponents }) => showComponents())
} else {
  void bootstrapApp()
}
